/*
 * Connects the taps on a photo strip with choosing, viewing, deleting and uploading photos. The
 * strip and the PhotoUploads share one list, so adding or removing a photo there is enough to
 * start or cancel its upload.
 */
#include "forms/photos/PostTakePhotoController.h"

#include "forms/photos/ChoosePhoto.h"
#include "ui/alerts/AlertView.h"

namespace velmora {

// uploads_ reads the list from strip_, not from the moved parameter. This works because strip_ is
// declared first and so is initialized first.
PostTakePhotoController::PostTakePhotoController(std::shared_ptr<PostTakePhoto> strip, PhotoRules rules)
    : strip_(std::move(strip)), uploads_(std::make_shared<PhotoUploads>(strip_->images, std::move(rules))) {
  for (const char* type : {ImageGalleryEvent::PLUS_CLICK, ImageGalleryEvent::EMPTY_CAM_ICON})
    strip_->addEventListener(
        type, [this](EventObject&) { choosePhoto(strip_->bound(bound([this](const QString& file) { take(file); }))); });
  strip_->addEventListener(ImageGalleryEvent::THUMB_CLICK, listener(this, &PostTakePhotoController::onPhotoTap));
  strip_->addEventListener(ImageGalleryEvent::REDX_CLICK, listener(this, &PostTakePhotoController::onDeleteTap));
}

void PostTakePhotoController::take(const QString& file) {
  const auto photo = std::make_shared<ImageCubeVO>();
  photo->localFile = file;
  photo->setOldUrl(file);
  // Either match counts as a duplicate: the same local file, or the same old URL.
  const auto isSame = [&](const ImageCubeVO& other) {
    return other.localFile == file || other.oldUrl() == photo->oldUrl();
  };
  if (strip_->images->find(isSame)) return AlertView::say("该照片已选择");
  strip_->addGalleryItem(photo);
  if (onAdded) onAdded();
}

void PostTakePhotoController::onPhotoTap(ImageGalleryEvent& event) {
  // Tapping a failed photo tries it again instead of opening it.
  event.vo->hasFailed() ? uploads_->retry(*event.vo) : viewPhoto(event.vo->localFile);
}

void PostTakePhotoController::onDeleteTap(ImageGalleryEvent& event) {
  strip_->removeGalleryItem(event.vo);
}

}  // namespace velmora
