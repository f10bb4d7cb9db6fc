#pragma once

#include "platform/DeviceServices.h"
#include "platform/LocationVo.h"
#include "platform/ios/ExtFile.h"
#include "runtime/Clock.h"

// The device services of an iOS phone.
namespace velmora {

class IosSoundManager : public ISoundManager {
 public:
  IosSoundManager() { ext_.initPlayerRec(); }
  int play(const QString& path) override;
  int stop() override;

 private:
  ExtFile ext_;
};

// Does nothing: on iOS, the app shows no card about a caller.
class IOSPhoneListenerManager : public IPhoneListenerManager {
 public:
  void hangUp(const QString&) override {}
  void showResume(const QJsonObject&) override {}
  void showResumeInfoView(const QJsonObject&) override {}
};

class IosRecordManager : public IRecordManager {
 public:
  static constexpr int LEVEL_MS = 500;
  static constexpr int MAX_LEVEL = 32767;

  IosRecordManager() { ext_.initPlayerRec(); }
  int startRecord(const QString& directory, const QString& fileName) override;
  void stopRecord() override;

 private:
  ExtFile ext_;
  Timer level_;
};

class IosFileManager : public IFileManager {
 public:
  bool hasSDCard() override { return true; }
  int openImage(const QString& path) override;
  bool isSupported() override { return false; }

 private:
  ExtFile ext_;
};

class IosSystemManager : public ToldByPhone<ISystemmManager, ExtFile> {
 public:
  // On other devices, backHome() hides the app. An iOS app cannot hide itself, so this only shows an alert, which
  // always asks the user to check the network.
  void backHome() override;
  bool isSupported() override { return true; }
  void showAlert(const QString& title, const QString& message, const QString& buttonLabel, bool padMessage,
                 std::function<void()> onClose) override;
  void closeAlert() override { phone_.closeAlert(); }
  // Dispatches GET_ADDRESS_COMPLETE before it returns.
  QString getPhoneAddress() override;
  QString getIosDeviceId(const QString& appId) override { return phone_.getDeviceId(appId); }
  bool adaptSeven() override;
  QString getHistoryContact(int limit) override;
  void sendSMS(const QString& numbers, const QString& message) override { phone_.sendSMS(numbers, message); }
  bool setClipboardData(const QString&) override { return false; }
};

class IosNetWorkManager : public INetWorkManager {
 public:
  bool isAvailable() override { return ext_.networkState() != 0; }
  QString getType() override;
  void set() override {}
  bool isSupported() override { return true; }

 private:
  ExtFile ext_;
};

class IosPushManager : public IPushManager {
 public:
  QString imei() override { return {}; }
  void registerPush(const QString& appId, std::function<void(const QString&)> callback) override;

 private:
  std::function<void(const QString&)> callback_;
};

class IosLocationManager : public ILocationManager {
 public:
  IosLocationManager();
  void setLocation(bool isOpenGps, int timeSpanMs) override;
  void startLocation() override;
  void stopLocation() override;
  void getNowLocation() override;

 private:
  bool usable() const { return sensor_ && !sensor_->muted(); }
  void listen();
  void onUpdate(double latitude, double longitude);

  std::shared_ptr<NativeGeolocation> sensor_;
  Subscription allowed_, updates_;
  bool running_ = false;
  bool now_ = false;
};

// Plays a sound and vibrates, but shows no notification.
class IosNotificationManager : public INotificationManager {
 public:
  void cancel(const QString&) override {}
  void cancelAll() override {}
  bool isSupported() override { return true; }
  QString notifyUser(const QString& code, const NotificationVo& vo) override;

 private:
  ExtFile ext_;
};

}  // namespace velmora
