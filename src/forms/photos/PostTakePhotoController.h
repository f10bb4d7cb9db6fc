#pragma once

#include "events/ViewEvents.h"
#include "forms/photos/PhotoUploads.h"
#include "forms/photos/PostTakePhoto.h"

namespace velmora {

// Runs the photo strip of one form: choosing, viewing, deleting and trying again by taps, and the uploads. The form
// holds it, and all work ends with it; but for the uploads, when a post on its way to the site holds them.
class PostTakePhotoController : public Owner {
 public:
  // The server's paths of all photos in the strip's order; none when a photo failed.
  using Uploaded = std::function<void(const std::optional<QStringList>& serverPaths)>;

  PostTakePhotoController(std::shared_ptr<PostTakePhoto> strip, PhotoRules rules);

  // Before a publish: waits for every photo, as PhotoUploads::finish() does. An alert names those that failed.
  void startUploadImage(Uploaded uploaded);
  const std::shared_ptr<PhotoUploads>& uploads() const { return uploads_; }

  std::function<void()> onAdded;  // the merchant chose a photo

 private:
  void onAddTap(EventObject&);
  void onPhotoTap(ImageGalleryEvent& event);
  void onDeleteTap(ImageGalleryEvent& event);
  void take(const QString& file);

  const std::shared_ptr<PostTakePhoto> strip_;
  const std::shared_ptr<PhotoUploads> uploads_;
};

}  // namespace velmora
