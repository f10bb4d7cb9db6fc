#include "runtime/Picture.h"

#include "runtime/Assets.h"
#include "runtime/PixelGrid.h"

namespace velmora {

namespace {

std::shared_ptr<PictureLoad> startLoad(PictureSource* loader, const QString& source) {
  if (loader) return loader->load(source);
  const auto load = std::make_shared<PictureLoad>(source);
  load->start();
  return load;
}

// If an element becomes this many times larger than its picture, it loads a finer one.
constexpr double MOST_STRETCH = 1.25;

bool isCoarse(const QSize& picture, const QSize& frame) {
  return frame.width() > picture.width() * MOST_STRETCH || frame.height() > picture.height() * MOST_STRETCH;
}

// Whether to load a finer picture: this one was reduced when it was loaded, and is too small for the element now.
bool needsFiner(const PictureLoad& load, const QSize& frame) {
  // The size that was wanted: sourceForSize() has added it to the source, as in "photo.jpg#640x480".
  const QString asked = load.source.section('#', -1);
  const QSize got = load.image().size();
  const bool wasReduced =
      got.width() >= asked.section('x', 0, 0).toInt() && got.height() >= asked.section('x', 1).toInt();
  return wasReduced && isCoarse(got, frame);
}

// Returns a listener for RESIZE. It makes commitProperties() run, which loads the picture once the element has a size.
const Listener& sizeHeard() {
  static const Listener only(
      [](EventObject& event) { static_cast<Element*>(event.currentTarget())->invalidateProperties(); });
  return only;
}

}  // namespace

// Starts at once to load a picture from the app's own files. Any other picture may be huge: it is loaded once this
// element has a size, and is scaled down accordingly.
void Picture::setSource(const QString& source) {
  waiting_.end();
  load_ = nullptr;
  source_ = source;
  if (source.isEmpty()) return take({});
  if (!Assets::isPackaged(source)) {
    take({});  // the former picture may show somebody else's face
    addEventListener(RESIZE, sizeHeard());
    return invalidateProperties();
  }
  load_ = startLoad(loader_, source);
  if (load_->state() != PictureLoad::WAITING) return ended();
  take({});
  waiting_ = load_->onEnd([this] { ended(); });
}

void Picture::setImage(const QImage& image) {
  waiting_.end();
  load_ = nullptr;
  source_.clear();
  take(image);
}

void Picture::setFilter(std::function<QImage(const QImage&)> filter) {
  if (!filter && !filter_) return;
  filter_ = std::move(filter);
  take(unfiltered_);
}

void Picture::setScaleMode(ScaleMode mode) {
  mode_ = mode;
  fitted_ = {};
  repaint();
}

void Picture::setCornerRadius(double radius) {
  radius_ = radius;
  fitted_ = {};
  repaint();
}

void Picture::ended() {
  const bool hadCoarser = !Assets::isPackaged(source_) && !unfiltered_.isNull();
  if (!hadCoarser || !load_->image().isNull()) take(load_->image());
  if (hadCoarser) return;
  // Send the event in the next pass, so that it also reaches listeners that are added after setSource().
  tell_ = true;
  invalidateProperties();
}

void Picture::take(const QImage& image) {
  unfiltered_ = image;
  image_ = filter_ && !image.isNull() ? filter_(image) : image;
  fitted_ = {};
  invalidateSize();
  repaint();
}

void Picture::commitProperties() {
  const QSize frame = (QSizeF(width(), height()) * pixelsPerUnit()).toSize();
  const bool isForeign = !source_.isEmpty() && !Assets::isPackaged(source_);
  if (isForeign && !frame.isNull() && (!load_ || needsFiner(*load_, frame))) {
    load_ = startLoad(loader_, PictureLoad::sourceForSize(source_, frame.expandedTo({1, 1})));
    waiting_ = load_->onEnd([this] { ended(); });
    if (load_->state() != PictureLoad::WAITING) ended();
  }
  if (std::exchange(tell_, false)) dispatchEvent(EventObject(image_.isNull() ? FAILED : EventObject::COMPLETE));
}

// Scales the picture once, so that this need not be done in every frame.
void Picture::fit(const QSize& size) {
  if (size == image_.size() && radius_ <= 0) {
    fitted_ = image_;
    return;
  }
  // Cut the picture before scaling it: a thin one that covers the frame would otherwise become extremely long.
  QRect part = image_.rect();
  if (mode_ == ZOOM) {
    const QSize seen = size.scaled(image_.size(), Qt::KeepAspectRatio).expandedTo({1, 1});
    part = {QPoint((image_.width() - seen.width()) / 2, (image_.height() - seen.height()) / 2), seen};
  }
  const Qt::AspectRatioMode ratio = mode_ == LETTERBOX ? Qt::KeepAspectRatio : Qt::IgnoreAspectRatio;
  const QImage scaled = image_.copy(part).scaled(size, ratio, Qt::SmoothTransformation);
  const QPointF offset((size.width() - scaled.width()) / 2.0, (size.height() - scaled.height()) / 2.0);
  fitted_ = QImage(size, QImage::Format_ARGB32_Premultiplied);
  fitted_.fill(Qt::transparent);
  QPainter painter(&fitted_);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  QBrush brush(scaled);
  brush.setTransform(QTransform::fromTranslate(offset.x(), offset.y()));
  painter.setBrush(brush);
  const double radius = radius_ * pixelsPerUnit();
  painter.drawRoundedRect(QRectF(offset, scaled.size()), radius, radius);
}

void Picture::paint(QPainter& painter) {
  if (image_.isNull() || width() < 1 || height() < 1) return;
  const double ratio = pixelsPerUnit();
  QSize size = (QSizeF(width(), height()) * ratio).toSize().expandedTo({1, 1});
  // Do not scale the picture if its size differs from the element's by at most one design unit: the layout has only
  // rounded the size, and scaling would blur the picture.
  if (const QSize off = size - image_.size();
      std::max(std::abs(off.width()), std::abs(off.height())) <= std::ceil(ratio))
    size = image_.size();
  if (fitted_.isNull() || fitted_.size() != size) fit(size);
  PixelGrid::draw(painter, {}, fitted_, ratio);
}

}  // namespace velmora
