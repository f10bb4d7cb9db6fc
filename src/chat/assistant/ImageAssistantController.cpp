/*
 * Opens the image assistant's screen and carries a picture from the camera or the album to the
 * manager. Both sources end in receiver(), which passes the file to compress(), and a stored
 * result goes on to startUploadImageAssistant(). The screen shows the manager's own list, so this
 * code never has to update the rows itself. Taps in a row come back as IMImageEvents, to send a
 * picture again or to open it.
 */
#include "chat/assistant/ImageAssistantController.h"

#include <QtCore/QFile>

#include "chat/Reports.h"
#include "chat/assistant/ImageAssistantView.h"
#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "pictures/ChooseImage.h"
#include "pictures/CompressImage.h"
#include "platform/PicturePicker.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int LONGEST_SIDE = 1024;
// In seconds, and practically endless: closeHint() closes the hint when the compression has ended.
constexpr double UNTIL_CLOSED = 10'000;

void tell(const QString& text) {
  AlertView::say(text, "知道了");
}

IFileManager& files() {
  return PlatformManager::instance().fileManager();
}

}  // namespace

// The use is reported even if the screen is already open, but a second screen is not pushed.
void ImageAssistantController::enterImageAssistantView(const std::optional<int>&) {
  ReportLog::report(ReportLogData::USE_IMG_ASSISTANT);
  if (navigator().getViewByClass<ImageAssistantView>()) return;
  const auto screen = std::make_shared<ImageAssistantView>(imageAssistantManager->pictures());
  screen->cameraBtn->addEventListener(TouchEvent::CLICK, listener(this, &ImageAssistantController::onCamera));
  screen->albumBtn->addEventListener(TouchEvent::CLICK, listener(this, &ImageAssistantController::onAlbum));
  screen->imgLst->addEventListener(IMImageEvent::TRY,
                                   listener(this, &ImageAssistantController::imageAssistantTryHandler));
  screen->imgLst->addEventListener(IMImageEvent::CLICK, listener(this, &ImageAssistantController::openPicture));
  navigator().pushView(screen);
}

// The checks come before the report, so an attempt that fails one of them is not counted.
// onAlbum() keeps the same order.
void ImageAssistantController::onCamera(EventObject&) {
  if (!ChooseImage::picker().hasCamera()) return tell("打开相机失败！手机不支持加载。");
  if (!files().hasSDCard()) return tell("手机没有安装SD卡，打开相机失败！");
  ChooseImage::camera(receiver());
  ReportLog::report(ReportLogData::IMG_ASSISTANT_CAMERA);
}

void ImageAssistantController::onAlbum(EventObject&) {
  if (!ChooseImage::picker().hasAlbum()) return tell("加载相册失败！手机系统不支持加载。");
  if (!files().hasSDCard()) return tell("手机没有安装SD卡，加载相册失败！");
  ChooseImage::album(receiver());
  ReportLog::report(ReportLogData::IMG_ASSISTANT_ALBUM);
}

// The picker answers later, so the callback is bound both to the user session and to this
// controller.
std::function<void(const QString&)> ImageAssistantController::receiver() {
  return UserSession::instance().bound(bound([this](const QString& file) { compress(file); }));
}

void ImageAssistantController::compress(const QString& file) {
  if (file.isEmpty()) return tell("无法识别的图片，请重试！");
  TinyAlertView::instance().showHint("图片压缩中...", TinyAlertMode::STATE_NORMAL, UNTIL_CLOSED, false);
  const auto compressed = [this](int code, const std::shared_ptr<ImgAssistantData>& picture, const QString&) {
    // The hint is closed before the code is looked at, so that neither a failure nor a success
    // leaves it on the screen.
    if (TinyAlertView& hint = TinyAlertView::instance(); hint.showing()) hint.closeHint();
    if (code != CompressImage::STORED) return tell("图片压缩失败，请重试！");
    imageAssistantManager->startUploadImageAssistant(picture);
  };
  // The limit of 1024 is passed for both sides. The target directory depends on the merchant's
  // selfUid.
  CompressImage::getInstance().compress(file, LONGEST_SIDE, LONGEST_SIDE,
                                        ResourceDirectory::getUserDictoryByType(userInfo->selfUid, ResourceType::IMAGE),
                                        UserSession::instance().bound(bound(compressed)));
}

// sendAgain() returns false only when an upload must be repeated and the picture's bytes are
// neither in memory nor readable from its file. If only the message to the desktop client failed,
// the file is not needed and no alert appears here.
void ImageAssistantController::imageAssistantTryHandler(IMImageEvent& event) {
  if (!imageAssistantManager->sendAgain(event.data)) tell(Config::DEVICE_NO_IMAGE);
}

void ImageAssistantController::openPicture(IMImageEvent& event) {
  const QString file = event.data->img;
  // A row can outlast its file, so look for the file before opening it.
  if (!QFile::exists(file)) return tell(Config::DEVICE_NO_IMAGE);
  files().openImage(file);
}

}  // namespace velmora
