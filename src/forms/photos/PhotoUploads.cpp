/*
 * Takes the photos of a list through compression and upload, and reports the result once none is
 * left to work on. goOn() drives it: after a list change, a compression or an upload's answer, it
 * looks through the list again and starts what can be started. One photo is compressed at a time,
 * while uploads may overlap. Progress is stored in the photos themselves; shrinking_ and sending_
 * hold what is under way.
 */
#include "forms/photos/PhotoUploads.h"

#include "model/ResourceDirectory.h"
#include "pictures/CompressImage.h"
#include "runtime/DLogger.h"
#include "runtime/Frames.h"

namespace velmora {
namespace {

// Checks both marks, because a failed compression sets both. UPLOAD_DUE lets goOn() send the photo
// even if nobody has called finish().
void forgetFailure(ImageCubeVO& photo) {
  if (photo.compressedState == ImageCubeVO::FAIL) photo.compressedState = ImageCubeVO::NORMAL;
  if (photo.upload == ImageCubeVO::UPLOAD_FAILED) photo.upload = ImageCubeVO::UPLOAD_DUE;
}

}  // namespace

// Positions are shown counting from 1: failed = {0, 2} gives "1、3".
QString PhotoUploads::Outcome::wordsForFailed() const {
  QStringList places;
  for (const int index : failed) places += QString::number(index + 1);
  return QString("第%1张照片上传失败，请重试或删除后再发布").arg(places.join("、"));
}

PhotoUploads::PhotoUploads(std::shared_ptr<Photos> photos, PhotoRules rules)
    : photos_(std::move(photos)), rules_(std::move(rules)) {
  // Wait for the next frame: the list may be empty for a moment while other code refills it. goOn() would then report
  // the end of the upload too early.
  changes_ = photos_->onChange([this](const ListChange&) { Frames::next(bound([this] { goOn(); })); });
  goOn();
}

// A photo whose upload is cut off here becomes due again, so another PhotoUploads over the same
// list sends it without waiting for finish().
PhotoUploads::~PhotoUploads() {
  for (const auto& [photo, upload] : sending_) {
    upload->close();
    photo->upload = ImageCubeVO::UPLOAD_DUE;
  }
}

void PhotoUploads::finish(std::function<void(const Outcome&)> done) {
  // Must be set before goOn(), which reads done_ to decide whether photos may be sent.
  done_ = std::move(done);
  for (const Photo& photo : photos_->toVector()) forgetFailure(*photo);
  goOn();
}

void PhotoUploads::retry(ImageCubeVO& photo) {
  forgetFailure(photo);
  goOn();
}

void PhotoUploads::goOn() {
  dropRemoved();
  bool waiting = false;
  for (const Photo& photo : photos_->toVector()) {
    // Failed photos are passed over as well, so they do not hold up `done`. They stay failed until
    // finish() or retry() clears the marks.
    if (photo->isPlus || photo->hasFailed() || !photo->serverUrl.isEmpty()) continue;
    waiting = true;
    const bool wanted = done_ || rules_.uploadAtOnce || photo->upload == ImageCubeVO::UPLOAD_DUE;
    // shrink() fills shrinking_, so the other photos in this loop have to wait. The goOn() at the
    // end of the compression reaches them.
    if (!photo->isCompressed && !shrinking_) shrink(photo);
    if (photo->isCompressed && wanted && !sending_.contains(photo)) send(photo);
  }
  // done_ is emptied before the call, so the callback runs once and may itself call finish()
  // again.
  if (!waiting && done_) std::exchange(done_, nullptr)(outcome());
}

void PhotoUploads::dropRemoved() {
  std::erase_if(sending_, [this](const auto& one) {
    const auto& [photo, upload] = one;
    if (photos_->indexOf(photo.get()) >= 0) return false;
    upload->close();
    return true;
  });
}

void PhotoUploads::shrink(const Photo& photo) {
  shrinking_ = photo;
  photo->startCompress();
  const auto shrunk = [this](int code, const std::shared_ptr<ImgAssistantData>& copy, const QString&) {
    // Frees the slot first, so that goOn() below can start the next compression. A photo removed
    // in the meantime also ends here, but goOn() no longer finds it in the list and does not send
    // it.
    const Photo photo = std::exchange(shrinking_, nullptr);
    photo->isCompressed = code == CompressImage::STORED;
    photo->compressedState = photo->isCompressed ? ImageCubeVO::SUCCESS : ImageCubeVO::FAIL;
    if (photo->isCompressed) {
      photo->compressdImageUrl = copy->img;
      photo->compressedJPGBytes = copy->data;
    } else {
      DLogger::log(QString("压缩图片失败 : %1").arg(code));
      // Without a compressed copy, the photo is not uploaded. So set `upload` to failed, too: some screens observe only
      // this property.
      photo->upload = ImageCubeVO::UPLOAD_FAILED;
    }
    photo->completeCompress();
    goOn();
  };
  CompressImage::getInstance().compress(photo->localFile, rules_.mostPixels, rules_.mostPixels,
                                        ResourceDirectory::getUserDictoryByType(rules_.uid, ResourceType::IMAGE),
                                        bound(shrunk));
}

void PhotoUploads::send(const Photo& photo) {
  // The map entry, the photo in `data` and the listeners must be in place before upLoadPic(),
  // because onAnswer() needs them all.
  const auto upload = sending_[photo] = rules_.uploader();
  upload->data = photo;
  for (const char* type : {PoolUpload::COMPLETE, PoolUpload::ERROR, PoolUpload::IO_ERROR})
    upload->addEventListener(type, listener(this, &PhotoUploads::onAnswer));
  photo->upload = ImageCubeVO::UPLOADING;
  if (rules_.onSending) rules_.onSending();
  upload->upLoadPic(photo->compressedJPGBytes);
}

void PhotoUploads::onAnswer(EventObject& event) {
  const auto upload = std::static_pointer_cast<PoolUpload>(event.target()->shared_from_this());
  const auto photo = std::any_cast<Photo>(upload->data);
  // The local `upload` keeps the object alive once its entry is gone.
  sending_.erase(photo);
  const bool stored = event.type() == QLatin1String(PoolUpload::COMPLETE);
  if (stored) photo->serverUrl = upload->serverPath, latest_ = photo;
  photo->upload = stored ? ImageCubeVO::UPLOADED : ImageCubeVO::UPLOAD_FAILED;
  if (stored && rules_.onStored) rules_.onStored();
  goOn();
}

// If the second of three photos failed and the third was uploaded last, `failed` is {1},
// serverPaths holds the first and third paths, and `latest` is the third.
PhotoUploads::Outcome PhotoUploads::outcome() const {
  Outcome outcome;
  for (int i = 0; i < photos_->count(); ++i) {
    const Photo photo = photos_->at(i);
    if (photo->hasFailed()) outcome.failed += i;
    if (!photo->serverUrl.isEmpty()) outcome.serverPaths += photo->serverUrl;
    if (photo == latest_) outcome.latest = photo->serverUrl;
  }
  // Use the first photo if the one uploaded last has been removed, or if this object has uploaded none. In an edited
  // post, all photos may have been on the server before.
  if (outcome.latest.isEmpty()) outcome.latest = outcome.serverPaths.value(0);
  return outcome;
}

}  // namespace velmora
