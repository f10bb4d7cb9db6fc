#pragma once

#include <functional>

#include "platform/DeviceEvents.h"
#include "platform/NotificationVo.h"

namespace velmora {

// The device services. Features get them from PlatformManager. None of them throws: what the device lacks answers with
// a fixed default and tells the user so (DeviceHint). Slow work answers by an event after the call has returned, so
// subscribe first.
class DeviceService : public EventDispatcher {
 public:
  void addEventListeners(const QString& type, const Listener& listener, bool useCapture = false, int priority = 0) {
    addEventListener(type, listener, useCapture, priority);
  }
  void removeEventListeners(const QString& type, const Listener& listener, bool useCapture = false) {
    removeEventListener(type, listener, useCapture);
  }
};

// Plays voice messages, one at a time. PLAYER_STATE tells the end of one.
class ISoundManager : public DeviceService {
 public:
  static constexpr int PLAYING = 1;

  // PLAYING when it started.
  virtual int play(const QString& path) = 0;
  virtual int stop() = 0;
};

class INetWorkManager : public DeviceService {
 public:
  virtual bool isAvailable() = 0;
  // One of the network types of PlatformConstant, or null.
  virtual QString getType() = 0;
  // Opens the device's network settings.
  virtual void set() = 0;
  virtual bool isSupported() = 0;
};

// Shows the recruiter who has called: see PhoneListenerEvent.
class IPhoneListenerManager : public DeviceService {
 public:
  virtual void hangUp(const QString& number) = 0;
  // Shows the card of a job seeker; one without fields shows nothing.
  virtual void showResume(const QJsonObject& resume = {}) = 0;
  virtual void showResumeInfoView(const QJsonObject& resume = {}) = 0;
};

// Knows where the device is. GET_LOCATION_COMPLETE (AndLocationEvent) tells a position once its city is known.
class ILocationManager : public DeviceService {
 public:
  QString city;                    // empty until one is known
  std::shared_ptr<LocationVo> vo;  // null until there is one

  virtual void setLocation(bool isOpenGps, int timeSpanMs) = 0;
  virtual void startLocation() = 0;
  virtual void stopLocation() = 0;
  virtual void getNowLocation() = 0;
};

class IFileManager : public DeviceService {
 public:
  // Whether there is storage for pictures and voice.
  virtual bool hasSDCard() = 0;
  // Shows a picture in the device's own viewer.
  virtual int openImage(const QString& path) = 0;
  virtual bool isSupported() = 0;
};

class ISystemmManager : public DeviceService {
 public:
  // What getPhoneAddress() and getHistoryContact() read last: records end with ";", their fields with ",".
  // name,number
  QString phoneAddressData;
  // number,name,start as YYYY-MM-DD HH:NN:SS,duration,type: 1 answered, 2 called, 3 missed
  QString historyContactData;

  virtual void backHome() = 0;
  virtual bool isSupported() = 0;
  virtual void showAlert(const QString& title, const QString& message, const QString& buttonLabel, bool padMessage,
                         std::function<void()> onClose) = 0;
  // Closes it without calling onClose.
  virtual void closeAlert() = 0;
  // GET_ADDRESS_COMPLETE follows.
  virtual QString getPhoneAddress() = 0;
  virtual QString getIosDeviceId(const QString& appId) = 0;
  virtual bool adaptSeven() = 0;
  // GET_HISTORYCALL_COMPLETE follows.
  virtual QString getHistoryContact(int limit = 1) = 0;
  virtual void sendSMS(const QString& numbers, const QString& message) = 0;
  virtual bool setClipboardData(const QString& text) = 0;
};

// Records voice messages. RECORD_AMPLITUDE (RecordEvent) comes while one runs.
class IRecordManager : public DeviceService {
 public:
  enum Result { STARTED = 1, NOT_READY = 0, FILE_ERROR = -1, FAILED = -2 };

  // A recording that still runs is ended first.
  virtual int startRecord(const QString& directory, const QString& fileName) = 0;
  // The file is complete when it returns.
  virtual void stopRecord() = 0;
};

class IPushManager : public DeviceService {
 public:
  // Tells this device from others; null or empty when it has no such number.
  virtual QString imei() = 0;
  virtual void registerPush(const QString& appId, std::function<void(const QString& registrationId)> callback) = 0;
};

// Shows notifications; one code shows one at a time. NOTIFICATION_ACTION (NotificationEvent) tells a tap.
class INotificationManager : public DeviceService {
 public:
  virtual void cancel(const QString& code) = 0;
  virtual void cancelAll() = 0;
  virtual bool isSupported() = 0;
  virtual QString notifyUser(const QString& code, const NotificationVo& vo) = 0;
};

}  // namespace velmora
