#pragma once

#include <map>

#include "model/Pictures.h"
#include "model/UserSession.h"
#include "mvc/Outcome.h"
#include "pictures/PoolUpload.h"

namespace velmora {

// How a form wants its photos.
struct PhotoRules {
  QString uid;                // in whose folder the small copies go
  int mostPixels = 640;       // of the longer side
  bool uploadAtOnce = false;  // else they wait for finish()
  std::function<std::shared_ptr<PoolUpload>()> uploader = [] { return std::make_shared<ImageUpload2>(); };
  // For usage reports: an upload began, the server has a photo.
  std::function<void()> onSending = {}, onStored = {};
};

// Takes the photos of a list to the picture pool, be it a strip or a field with a single one. It shrinks them one after
// the other as they come, and sends them side by side. A photo that leaves the list is forgotten with whatever runs for
// it, and one that the server has is never sent again.
class PhotoUploads : public CallbackOwner {
 public:
  using Photos = ListOf<ImageCubeVO>;
  struct Outcome {
    QStringList serverPaths;  // of those that the server has, in the list's order
    QList<int> failed;        // where the others stand in the list
    QString latest;           // the path that came last

    QString wordsForFailed() const;
  };

  PhotoUploads(std::shared_ptr<Photos> photos, PhotoRules rules);
  ~PhotoUploads();

  // Before a publish: tries again what has failed, sends what is left, and answers once when no photo is on its way. A
  // further call meanwhile takes the place of this one.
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

// Brings them to the site before the post that holds them goes out. One that cannot be sent holds it back.
inline void sendPhotos(const std::shared_ptr<PhotoUploads>& photos, const Reply<Nothing>& ready) {
  photos->finish(UserSession::instance().bound([ready](const PhotoUploads::Outcome& sent) {
    sent.failed.isEmpty() ? ready(Nothing()) : ready(Failure{ResultCode::FAIL_CLIENT, sent.wordsForFailed()});
  }));
}

}  // namespace velmora
