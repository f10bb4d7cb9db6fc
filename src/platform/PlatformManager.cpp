#include "platform/PlatformManager.h"

#include "model/Config.h"
#include "platform/DeviceLinks.h"
#include "platform/GetAddress.h"
#include "platform/NativeBridge.h"
#include "platform/android/AndroidManagers.h"
#include "platform/desktop/DesktopLocationManager.h"
#include "platform/desktop/DesktopManagers.h"
#include "platform/desktop/DesktopNotificationManager.h"
#include "platform/desktop/DesktopPhoneListenerManager.h"
#include "platform/desktop/DesktopPicturePicker.h"
#include "platform/desktop/DesktopShareKit.h"
#include "platform/desktop/DesktopSystemManager.h"
#include "platform/desktop/DeviceFiles.h"
#include "platform/desktop/VoiceManagers.h"
#include "platform/ios/IosManagers.h"
#include "utils/ReportLog.h"
#include "utils/SmsManager.h"

namespace velmora {

PlatformManager& PlatformManager::instance() {
  // Never destroyed: the services live as long as the process.
  static PlatformManager* const manager = new PlatformManager;
  return *manager;
}

PlatformManager::PlatformManager() = default;
PlatformManager::~PlatformManager() = default;

void PlatformManager::regMainApp(const std::shared_ptr<Element>& app, const QString& type) {
  _main = app;
  _type = type;
  Config::platformType = type;
  _timerManager = std::make_unique<IMTimer>(IMTimer::sourceFor(type));
  SmsManager::openLink = DeviceLinks::handOver;
  ReportLog::hardwareAddress = GetAddress::getHardWareAddress;
}

void PlatformManager::exit() {
  _exit ? _exit() : QCoreApplication::exit();  // quit() would ask the windows first, which may refuse
}

void PlatformManager::use(StandIns standIns) {
  _notificationManager = std::move(standIns.notifications);
  _recordManager = std::move(standIns.recorder);
  _soundManager = std::move(standIns.player);
  _picturePicker = std::move(standIns.picker);
  _exit = std::move(standIns.exit);
}

template <class And, class Ios, class Desktop, class Contract>
Contract& PlatformManager::service(std::shared_ptr<Contract>& slot) {
  if (!slot) {
    if (!NativeBridge::installed())
      slot = std::make_shared<Desktop>();
    else if (_type == PlatformConstant::TYPE_ANDROID)
      slot = std::make_shared<And>();
    else
      slot = std::make_shared<Ios>();
  }
  return *slot;
}

IFileManager& PlatformManager::fileManager() {
  return service<AndFileManager, IosFileManager, DesktopFileManager>(_fileManager);
}

INetWorkManager& PlatformManager::netWorkManager() {
  return service<AndNetWorkManager, IosNetWorkManager, DesktopNetWorkManager>(_netWorkManager);
}

INotificationManager& PlatformManager::notificationManager() {
  return service<AndNotificationManager, IosNotificationManager, DesktopNotificationManager>(_notificationManager);
}

IRecordManager& PlatformManager::recordManager() {
  return service<AndRecordManager, IosRecordManager, DesktopRecordManager>(_recordManager);
}

ISoundManager& PlatformManager::soundManager() {
  return service<AndSoundManager, IosSoundManager, DesktopSoundManager>(_soundManager);
}

ISystemmManager& PlatformManager::systemManager() {
  return service<AndSystemManager, IosSystemManager, DesktopSystemManager>(_systemManager);
}

ILocationManager& PlatformManager::locationManager() {
  return service<AndLocationManager, IosLocationManager, DesktopLocationManager>(_locationManager);
}

IPushManager& PlatformManager::pushManager() {
  return service<AndPushManager, IosPushManager, DesktopPushManager>(_pushManager);
}

IPhoneListenerManager& PlatformManager::phoneListenerManager() {
  return service<AndPhoneListenerManager, IOSPhoneListenerManager, DesktopPhoneListenerManager>(_phoneListenerManager);
}

IPicturePicker& PlatformManager::picturePicker() {
  if (!_picturePicker) _picturePicker = std::make_unique<DesktopPicturePicker>();
  return *_picturePicker;
}

IShareKit& PlatformManager::share() {
  if (_share) return *_share;
  if (auto* const bridge = NativeBridge::installed()) _share = bridge->shareKit();
  if (!_share) _share = std::make_shared<DesktopShareKit>();
  if (_type == PlatformConstant::TYPE_ANDROID) {
    _share->open();
    return *_share;
  }
  const QJsonObject settings = DeviceFiles::read("share.json").object();
  _share->open(settings["appKey"].toString(), true);
  using Kit = IShareKit;
  const std::pair<std::vector<Kit::Target>, const char*> records[] = {
      {{Kit::SINA_WEIBO}, "sinaWeibo"},
      {{Kit::WECHAT_SESSION, Kit::WECHAT_TIMELINE}, "wechat"},
      {{Kit::QQ, Kit::QZONE}, "qq"},
      {{Kit::TENCENT_WEIBO}, "tencentWeibo"},
      {{Kit::COPY, Kit::SMS}, "copyAndSms"}};
  for (const auto& [targets, name] : records) _share->configure(targets, settings[name].toObject());
  return *_share;
}

}  // namespace velmora
