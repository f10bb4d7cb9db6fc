#pragma once

#include "platform/DeviceServices.h"
#include "platform/IMTimer.h"
#include "platform/PicturePicker.h"
#include "platform/ShareKit.h"

namespace velmora {

class Element;

// The door to the device. Each service is made when it is first asked for and stays for the life of the process:
//
//   PlatformManager::instance().fileManager().hasSDCard()
//
// Where a phone's native bridge is installed, the services speak to the phone; otherwise they are the desktop's own.
class PlatformManager {
 public:
  // What takes the place of the services that would reach out of the process. What is null stays the device's.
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

  // Once, before the first broadcast. The type is what the servers are told, and what features go by.
  void regMainApp(const std::shared_ptr<Element>& app, const QString& type);
  std::shared_ptr<Element> mainApp() const { return _main.lock(); }
  const QString& platformType() const { return _type; }

  // The one-second scheduler; null before the registration.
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
  // Ends the application.
  void exit();

  // For tests, before the app starts.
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
