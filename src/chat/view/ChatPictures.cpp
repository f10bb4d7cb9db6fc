#include "chat/view/ChatPictures.h"

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "pictures/ChooseImage.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

void alert(const char* text) {
  const auto view = std::make_shared<AlertView>();
  view->setAlertText(text);
  view->show();
}

}  // namespace

ChatPictures::ChatPictures() = default;

bool ChatPictures::hasStorage() const {
  if (PlatformManager::instance().fileManager().hasSDCard()) return true;
  alert(Config::DEVICE_NO_SDCARD_CANNOT_SEND_IMAGE);
  return false;
}

void ChatPictures::fromCamera() {
  if (!hasStorage()) return;
  if (!ChooseImage::picker().hasCamera()) return alert(Config::DEVICE_SUPPLE_CAMERSHOT);
  ChooseImage::camera(bound([this](const QString& file) { take(file); }));
}

void ChatPictures::fromAlbum() {
  if (hasStorage()) ChooseImage::album(bound([this](const QString& file) { take(file); }));
}

// A device that failed gives no file; there is nothing to tell then.
void ChatPictures::take(const QString& file) {
  if (file.isEmpty()) return;
  waiting_.push_back(file);
  onWorking(true);
  if (waiting_.size() == 1) compressNext();
}

void ChatPictures::compressNext() {
  if (waiting_.empty()) return onWorking(false);
  compression_ = std::make_shared<ImageCompression>();
  for (const char* type :
       {ImageCompressionEvent::IS_BUSY, ImageCompressionEvent::DATA_HAS_PROBLEM, ImageCompressionEvent::LOADER_IOERROR,
        ImageCompressionEvent::FILESTREAM_IOERROR, ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE})
    compression_->addEventListener(type, listener(this, &ChatPictures::onCompression));
  compression_->start(waiting_.front(), ResourceDirectory::getDictoryByType(ResourceType::IMAGE), mostPixels,
                      mostPixels);
}

void ChatPictures::onCompression(EventObject& event) {
  if (waiting_.empty()) return;
  waiting_.pop_front();
  const auto* const ended = dynamic_cast<ImageCompressionEvent*>(&event);
  const auto* const result = ended ? std::any_cast<Result>(&ended->data) : nullptr;
  if (event.type() == QLatin1StringView(ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE) && result)
    onReady(*result);
  else
    onFailed("图片无法读取，请换一张");
  // Not within the call of the one that ends here.
  callLater(0, bound([this] { compressNext(); }));
}

void ChatPictures::drop() {
  dropCallbacks();
  waiting_.clear();
  compression_ = nullptr;
}

}  // namespace velmora
