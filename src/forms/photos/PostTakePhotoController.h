#pragma once

#include "events/ViewEvents.h"
#include "forms/photos/PhotoUploads.h"
#include "forms/photos/PostTakePhoto.h"

namespace velmora {

// Lets the merchant add, view and delete the photos of a form, and uploads them. A post that is being sent shares
// uploads(): its upload can go on after the form has closed.
class PostTakePhotoController : public CallbackOwner {
 public:
  PostTakePhotoController(std::shared_ptr<PostTakePhoto> strip, PhotoRules rules);

  const std::shared_ptr<PhotoUploads>& uploads() const { return uploads_; }

  std::function<void()> onAdded;  // called when the merchant has added a photo

 private:
  void onPhotoTap(ImageGalleryEvent& event);
  void onDeleteTap(ImageGalleryEvent& event);
  void take(const QString& file);

  const std::shared_ptr<PostTakePhoto> strip_;
  const std::shared_ptr<PhotoUploads> uploads_;
};

}  // namespace velmora
