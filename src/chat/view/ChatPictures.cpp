/*
 * Checks what the device has before it opens the camera or the album, and names the first thing
 * that is missing. Both ways wrap the caller's callback in filesOnly().
 */
#include "chat/view/ChatPictures.h"

#include "model/Config.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

bool hasStorageForPictures() {
  if (PlatformManager::instance().fileManager().hasSDCard()) return true;
  AlertView::say(Config::DEVICE_NO_SDCARD_CANNOT_SEND_IMAGE);
  return false;
}

// Returns a callback that ignores an empty path: it means that the device has returned no picture.
ChooseImage::Picture filesOnly(ChooseImage::Picture chosen) {
  // The lambda owns the callback, since the picture may arrive after the calling function has
  // returned.
  return [chosen = std::move(chosen)](const QString& file) {
    if (!file.isEmpty()) chosen(file);
  };
}

}  // namespace

int ChatPictures::mostPixels() {
  constexpr int LEAST = 720;
  // A screen width of 1080 gives 1080, and a width of 480 gives 720.
  return std::max(LEAST, Settings::instance().screenSize().width());
}

void ChatPictures::fromCamera(ChooseImage::Picture chosen) {
  if (!hasStorageForPictures()) return;
  if (!ChooseImage::picker().hasCamera()) return AlertView::say(Config::DEVICE_SUPPLE_CAMERSHOT);
  ChooseImage::camera(filesOnly(std::move(chosen)));
}

void ChatPictures::fromAlbum(ChooseImage::Picture chosen) {
  if (hasStorageForPictures()) ChooseImage::album(filesOnly(std::move(chosen)));
}

}  // namespace velmora
