#include "runtime/Picture.h"

#include "runtime/PixelGrid.h"

namespace velmora {

void Picture::setSource(const QString& source) {
  waiting_.end();
  load_ = nullptr;
  source_ = source;
  if (source.isEmpty()) return take({});
  if (loader_) {
    load_ = loader_->load(source);
  } else {
    load_ = std::make_shared<PictureLoad>(source);
    load_->start();
  }
  if (load_->state() != PictureLoad::WAITING) return ended();
  take({});  // not the former picture, which may be somebody else's face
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
  take(load_->image());
  // Told in the next pass, so that who sets a source and then listens hears it too.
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
  if (std::exchange(tell_, false)) dispatchEvent(EventObject(image_.isNull() ? FAILED : EventObject::COMPLETE));
}

// Scaled once, and not again in every frame.
void Picture::fit(const QSize& size) {
  if (size == image_.size() && radius_ <= 0) {
    fitted_ = image_;
    return;
  }
  // Cut before it is scaled: a thin picture that covers the size would be without end.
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
  // Layouts round to whole units; that is no reason to blur the picture.
  if (const QSize off = size - image_.size();
      std::max(std::abs(off.width()), std::abs(off.height())) <= std::ceil(ratio))
    size = image_.size();
  if (fitted_.isNull() || fitted_.size() != size) fit(size);
  PixelGrid::draw(painter, {}, fitted_, ratio);
}

}  // namespace velmora
