#include "platform/ios/IosManagers.h"

#include "platform/DeviceHint.h"
#include "platform/MessageSound.h"
#include "runtime/Guard.h"

namespace velmora {
namespace {

// Removes the file suffix, which the phone's player and recorder take as a separate argument.
QString withoutSuffix(const QString& path) {
  const auto dot = path.lastIndexOf('.');
  return dot > path.lastIndexOf('/') ? path.left(dot) : path;
}

}  // namespace

int IosSoundManager::play(const QString& path) {
  ExtFile::callback2 = bound([this] { dispatchEvent(EventObject(PlatformConstant::PLAYER_STATE)); });
  if (ext_.isPlaying()) ext_.stopPlay();
  ext_.startPlay(withoutSuffix(path), "", "wav");
  return PLAYING;
}

int IosSoundManager::stop() {
  ext_.stopPlay();
  return 1;
}

int IosRecordManager::startRecord(const QString& directory, const QString& fileName) {
  level_.stop();
  const int result = int(ext_.startRecord(directory, withoutSuffix(fileName), "wav"));
  if (result == STARTED)
    level_.repeat(LEVEL_MS,
                  [this] { dispatchEvent(RecordEvent(int(std::clamp(ext_.getRecordVol(), 0.0, 1.0) * MAX_LEVEL))); });
  return result;
}

void IosRecordManager::stopRecord() {
  level_.stop();
  ext_.stopRecord();
}

int IosFileManager::openImage(const QString& path) {
  ext_.openImage(path.mid(std::max<qsizetype>(path.indexOf("tmp") - 1, 0)));
  return 1;
}

void IosSystemManager::backHome() {
  phone_.showAlert("提示", "网络连接不正常，请检查网络连接后重试。", "确定", false, nullptr);
}

void IosSystemManager::showAlert(const QString& title, const QString& message, const QString& buttonLabel,
                                 bool padMessage, std::function<void()> onClose) {
  phone_.showAlert(title, message, buttonLabel, padMessage, std::move(onClose));
}

QString IosSystemManager::getPhoneAddress() {
  phoneAddressData = phone_.getAllAddress();
  phone_.dispatchEvent(EventObject(PlatformConstant::GET_ADDRESS_COMPLETE));
  return phoneAddressData;
}

bool IosSystemManager::adaptSeven() {
  phone_.adaptSeven();
  return true;
}

QString IosSystemManager::getHistoryContact(int) {
  return historyContactData = phone_.getHistoryCall();
}

QString IosNetWorkManager::getType() {
  switch (ext_.networkState()) {
    case 0:
      return PlatformConstant::NETWORKNONE;
    case 1:
      return PlatformConstant::MOBILE;
    case 2:
      return PlatformConstant::WIFI;
    default:
      return {};
  }
}

void IosPushManager::registerPush(const QString&, std::function<void(const QString&)> callback) {
  callback_ = std::move(callback);
  auto* const bridge = NativeBridge::installed();
  if (!bridge) return;
  bridge->subscribePush({"alert", "badge", "sound"}, bound([this](const QString& token) {
                          if (const auto tell = std::exchange(callback_, nullptr))
                            guarded("PUSH注册异常：", [&] { tell(token); });
                        }));
}

IosLocationManager::IosLocationManager() {
  if (auto* const bridge = NativeBridge::installed()) sensor_ = bridge->geolocation();
  if (!sensor_) return;
  allowed_ = sensor_->allowedChanged.add([this] {
    if (!usable())
      updates_.end();
    else if (running_)
      listen();
  });
}

void IosLocationManager::setLocation(bool, int timeSpanMs) {
  if (usable()) sensor_->setRequestedUpdateInterval(timeSpanMs);
}

void IosLocationManager::startLocation() {
  running_ = true;
  if (usable()) listen();
}

void IosLocationManager::listen() {
  updates_ = sensor_->update.add([this](double latitude, double longitude) { onUpdate(latitude, longitude); });
}

void IosLocationManager::stopLocation() {
  running_ = now_ = false;
  updates_.end();
}

void IosLocationManager::getNowLocation() {
  constexpr int SOON_MS = 1000;
  startLocation();
  if (!usable()) return DeviceHint::show("无法定位，请在系统设置中允许使用位置信息");
  now_ = true;
  sensor_->setRequestedUpdateInterval(SOON_MS);
}

void IosLocationManager::onUpdate(double latitude, double longitude) {
  const bool now = now_;
  stopLocation();
  if (!LocationVo::isPlace(latitude, longitude)) return;
  if (!vo) vo = std::make_shared<LocationVo>();
  vo->type = LocationVo::GOOGLE;
  vo->g_latitude = latitude;
  vo->g_lontitude = longitude;
  vo->time = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString();
  vo->isNow = now;
  vo->cityCallbackFun = bound([this](LocationVo& found) {
    city = found.city;
    dispatchEvent(AndLocationEvent(found.shared_from_this()));
  });
  vo->googleToBaidu();
}

QString IosNotificationManager::notifyUser(const QString&, const NotificationVo& vo) {
  if (vo.playSound) MessageSound::play();
  if (vo.vibrate) ext_.startShake();
  return {};
}

}  // namespace velmora
