#pragma once

#include "events/ViewEvents.h"
#include "forms/photos/PhotoUploads.h"
#include "forms/photos/PostTakePhoto.h"

namespace velmora {

// Runs the photo strip of one form: choosing, viewing, deleting and trying again by taps, and the uploads. The form
// holds it, and all work ends with it; but for the uploads, when a post on its way to the site holds them.
class PostTakePhotoController : public CallbackOwner {
 public:
  PostTakePhotoController(std::shared_ptr<PostTakePhoto> strip, PhotoRules rules);

  const std::shared_ptr<PhotoUploads>& uploads() const { return uploads_; }

  std::function<void()> onAdded;  // the merchant chose a photo

 private:
  void onPhotoTap(ImageGalleryEvent& event);
  void onDeleteTap(ImageGalleryEvent& event);
  void take(const QString& file);

  const std::shared_ptr<PostTakePhoto> strip_;
  const std::shared_ptr<PhotoUploads> uploads_;
};

}  // namespace velmora
