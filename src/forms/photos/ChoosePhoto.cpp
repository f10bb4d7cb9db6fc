/*
 * Offers camera and album on a sheet, checks the device once a source is picked, and hands the
 * resulting file to the caller. Problems on the way go to `complain`, and `chosen` is then not
 * called.
 */
#include "forms/photos/ChoosePhoto.h"

#include "model/Config.h"
#include "pictures/ChooseImage.h"
#include "platform/PlatformManager.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

// These values are the ids of the sheet's buttons and come back as `source`.
enum PhotoSource { CAMERA, ALBUM };

void takePhotoFrom(int source, const std::function<void(const QString&)>& chosen, void (*complain)(const QString&)) {
  const IPicturePicker& device = ChooseImage::picker();
  if (!(source == CAMERA ? device.hasCamera() : device.hasAlbum())) return complain(Config::DEVICE_SUPPLE_CAMERSHOT);
  if (!PlatformManager::instance().fileManager().hasSDCard()) return complain(Config::DEVICE_NO_SDCARD);
  // Captures copies, because the picture may arrive after this function has returned.
  const auto take = [chosen, complain](const QString& file) {
    // An empty file name means that there is no usable picture, so `chosen` never receives one.
    if (file.isEmpty()) return complain("选择无效图片，请重试!");
    chosen(file);
  };
  source == CAMERA ? ChooseImage::camera(take) : ChooseImage::album(take);
}

}  // namespace

void choosePhoto(std::function<void(const QString& file)> chosen, void (*complain)(const QString& text)) {
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer({{CAMERA, "拍照"}, {ALBUM, "从相册选择"}},
               [chosen = std::move(chosen), complain](int source) { takePhotoFrom(source, chosen, complain); });
  sheet->show();
}

void viewPhoto(const QString& file) {
  if (!QFileInfo(file).isFile()) return AlertView::say(Config::DEVICE_NO_IMAGE);
  PlatformManager::instance().fileManager().openImage(file);
}

}  // namespace velmora
