#pragma once

#include <map>

#include "model/Pictures.h"
#include "model/UserSession.h"
#include "mvc/Outcome.h"
#include "pictures/PoolUpload.h"

namespace velmora {

// How the photos of a form are compressed and uploaded.
struct PhotoRules {
  QString uid;                // the user whose folder gets the compressed copies
  int mostPixels = 640;       // limit for a photo's longer side
  bool uploadAtOnce = false;  // if false, uploads wait for finish() or retry()
  std::function<std::shared_ptr<PoolUpload>()> uploader = [] { return std::make_shared<ImageUpload2>(); };
  // For usage reports: onSending is called when an upload starts, onStored when the server has stored a photo.
  std::function<void()> onSending = {}, onStored = {};
};

// Compresses and uploads the photos of a list, also those that are added later. Removing a photo from the list cancels
// its upload.
class PhotoUploads : public CallbackOwner {
 public:
  using Photos = ListOf<ImageCubeVO>;
  struct Outcome {
    QStringList serverPaths;  // paths of the photos that the server has, in the list's order
    QList<int> failed;        // indices of the failed photos in the list
    QString latest;           // path of the photo uploaded last; if there is none, the first path

    QString wordsForFailed() const;
  };

  PhotoUploads(std::shared_ptr<Photos> photos, PhotoRules rules);
  ~PhotoUploads();

  // Uploads all photos that the server does not have yet, and then calls `done`, even if some have failed. If there is
  // nothing to upload, `done` is called before finish() returns. If finish() is called again before `done` was called,
  // only the new `done` is called.
  void finish(std::function<void(const Outcome&)> done);
  void retry(ImageCubeVO& photo);
  Outcome outcome() const;

 private:
  using Photo = std::shared_ptr<ImageCubeVO>;

  void goOn();
  void dropRemoved();
  void shrink(const Photo& photo);
  void send(const Photo& photo);
  void onAnswer(EventObject& event);

  const std::shared_ptr<Photos> photos_;
  const PhotoRules rules_;
  Subscription changes_;
  Photo shrinking_, latest_;
  std::map<Photo, std::shared_ptr<PoolUpload>> sending_;
  std::function<void(const Outcome&)> done_;
};

// Uploads the photos of a post before the post is sent. If one fails, `ready` gets a failure, and the post is not sent.
inline void sendPhotos(const std::shared_ptr<PhotoUploads>& photos, const Reply<Nothing>& ready) {
  photos->finish(UserSession::instance().bound([ready](const PhotoUploads::Outcome& sent) {
    sent.failed.isEmpty() ? ready(Nothing()) : ready(Failure{ResultCode::FAIL_CLIENT, sent.wordsForFailed()});
  }));
}

}  // namespace velmora
