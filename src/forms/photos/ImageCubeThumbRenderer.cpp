/*
 * Shows one tile of a photo list and keeps it in step with the photo's data. Events from
 * compression, changes of the upload state and the end of loading all lead to showState(), which
 * derives the whole look anew from `data` and loading_. Taps change nothing here; they are sent on
 * with the data for the owner to handle.
 */
#include "forms/photos/ImageCubeThumbRenderer.h"

#include "events/ViewEvents.h"
#include "ui/component/Label.h"
#include "ui/imcomponents/IMImage.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double DELETE_MARK_SIZE = 44, WHEEL_SIZE = 48, VEIL_ALPHA = 0.5;
constexpr QRgb TILE_GROUND = 0xE0DBD7;

}  // namespace

ImageCubeThumbRenderer::ImageCubeThumbRenderer(std::shared_ptr<ImageCubeVO> tile) : data(std::move(tile)) {
  setSize(SIZE, SIZE);
  addEventListener(TouchEvent::CLICK, listener(this, &ImageCubeThumbRenderer::onTap));
  // The plus tile stops here: picture_, the marks and the upload notifier stay unset, so
  // showState() must not run for it.
  if (data->isPlus) {
    add<BitmapImage>(data->localFile)->fillParent();
    return;
  }
  picture_ = add<Picture>();
  picture_->fillParent();
  picture_->setScaleMode(Picture::ZOOM);
  // A failed load must end the waiting too, or the wheel would turn forever.
  for (const char* type : {EventObject::COMPLETE, Picture::FAILED})
    picture_->addEventListener(type, listener(this, &ImageCubeThumbRenderer::onLoaded));
  addMarks();
  for (const char* type : {ImageCompressionEvent::IS_BUSY, ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE})
    data->addEventListener(type, listener(this, &ImageCubeThumbRenderer::onProgress));
  followUpload_ = data->upload.addNotifier([this] { showState(); });
  // The listeners report only later changes, so the present state is shown once by hand.
  showState();
}

// The order of adding is the order of stacking: the veil covers the picture, the wheel and the
// retry sign lie on the veil, and the delete mark is on top.
void ImageCubeThumbRenderer::addMarks() {
  veil_ = add<Group>();
  veil_->fillParent();
  veil_->setBackgroundColor(0x000000);
  veil_->setBackgroundAlpha(VEIL_ALPHA);
  busy_ = add<BusyIndicator>(WHEEL_SIZE, 0xFFFFFF);
  busy_->centerInParent();
  failure_ = add<Group>();
  failure_->centerInParent();
  const auto column = failure_->add<VGroup>();
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  column->setGap(0);
  column->add<BitmapImage>("resource3_0/post/photo_retry.png");
  column->add<Label>(styles::WhiteLabel_26, "重试");
  deleteMark_ = add<Group>();
  deleteMark_->add<IMImage>()->setSource("resource/post/delPhoto.png");
  deleteMark_->setSize(DELETE_MARK_SIZE, DELETE_MARK_SIZE);
  deleteMark_->setBackgroundAlpha(0);
  // Half of the mark sticks out of the tile: 44 / 2 = 22 beyond the right and the bottom edge.
  deleteMark_->setRight(-DELETE_MARK_SIZE / 2);
  deleteMark_->setBottom(-DELETE_MARK_SIZE / 2);
}

void ImageCubeThumbRenderer::showState() {
  // Show the compressed copy (compressdImageUrl): reading the full photo of a camera here would block the screen. With
  // `update`, the photo is on the server, and localFile is its web address.
  const QString source = data->update ? data->localFile : data->compressdImageUrl;
  // This runs at each progress event, so only a new source starts a load. loading_ is set first,
  // so that an immediate answer from setSource() could still clear it.
  if (std::exchange(source_, source) != source) {
    loading_ = true;
    picture_->setSource(source);
  }
  const bool failed = data->hasFailed();
  // An empty source means that the compressed copy is not ready yet. A failure takes precedence,
  // so the wheel and the retry sign never show together.
  const bool busy = !failed && (loading_ || source.isEmpty() || data->upload == ImageCubeVO::UPLOADING);
  failure_->setVisible(failed);
  busy_->setVisible(busy);
  veil_->setVisible(failed || busy);
}

void ImageCubeThumbRenderer::drawBackground(double width, double height) {
  graphics().drawGround(width, height, TILE_GROUND, data->isPlus ? 0 : 1);
}

void ImageCubeThumbRenderer::onLoaded(EventObject&) {
  loading_ = false;
  showState();
}

void ImageCubeThumbRenderer::onTap(EventObject& event) {
  // isPlus must be tested first, since deleteMark_ is null on the plus tile.
  const char* const type = data->isPlus ? ImageGalleryEvent::PLUS_CLICK
                           : deleteMark_->contains(dynamic_cast<Element*>(event.target()))
                               ? ImageGalleryEvent::REDX_CLICK
                               : ImageGalleryEvent::THUMB_CLICK;
  dispatchEvent(ImageGalleryEvent(type, data));
}

}  // namespace velmora
