#pragma once

#include "platform/DeviceServices.h"
#include "platform/IMTimer.h"
#include "platform/PicturePicker.h"
#include "platform/ShareKit.h"

namespace velmora {

class Element;

// Gives access to the device's services, such as its files and its microphone:
//
//   PlatformManager::instance().fileManager().hasSDCard()
//
// On a phone, most services call the phone's native code. A desktop has services of its own. Each service is created at
// its first use, and exists until the process ends.
class PlatformManager {
 public:
  // Replacements for the services that have an effect outside the process. A null member leaves the device's own
  // service in place.
  struct StandIns {
    std::shared_ptr<INotificationManager> notifications;
    std::shared_ptr<IRecordManager> recorder;
    std::shared_ptr<ISoundManager> player;
    std::unique_ptr<IPicturePicker> picker;
    std::function<void()> exit;
  };

  static PlatformManager& instance();
  PlatformManager();
  ~PlatformManager();

  // Call it once, before the first broadcast. The type is TYPE_ANDROID or TYPE_IOS, even on a desktop. It is sent to
  // the servers, and some features depend on it.
  void regMainApp(const std::shared_ptr<Element>& app, const QString& type);
  std::shared_ptr<Element> mainApp() const { return _main.lock(); }
  const QString& platformType() const { return _type; }

  // Returns the one-second scheduler; null before regMainApp() was called.
  IMTimer* timer() const { return _timerManager.get(); }

  IFileManager& fileManager();
  INetWorkManager& netWorkManager();
  INotificationManager& notificationManager();
  IRecordManager& recordManager();
  ISoundManager& soundManager();
  ISystemmManager& systemManager();
  ILocationManager& locationManager();
  IPushManager& pushManager();
  IPhoneListenerManager& phoneListenerManager();
  IPicturePicker& picturePicker();
  IShareKit& share();
  void exit();

  // Replaces device services in tests. Call it before the app starts.
  void use(StandIns standIns);

 private:
  template <class And, class Ios, class Desktop, class Contract>
  Contract& service(std::shared_ptr<Contract>& slot);

  std::weak_ptr<Element> _main;
  QString _type;
  std::unique_ptr<IMTimer> _timerManager;
  std::shared_ptr<IFileManager> _fileManager;
  std::shared_ptr<INetWorkManager> _netWorkManager;
  std::shared_ptr<INotificationManager> _notificationManager;
  std::shared_ptr<IRecordManager> _recordManager;
  std::shared_ptr<ISoundManager> _soundManager;
  std::shared_ptr<ISystemmManager> _systemManager;
  std::shared_ptr<ILocationManager> _locationManager;
  std::shared_ptr<IPushManager> _pushManager;
  std::shared_ptr<IPhoneListenerManager> _phoneListenerManager;
  std::unique_ptr<IPicturePicker> _picturePicker;
  std::shared_ptr<IShareKit> _share;
  std::function<void()> _exit;
};

}  // namespace velmora
