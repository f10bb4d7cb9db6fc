#pragma once

#include <functional>

#include "platform/DeviceEvents.h"
#include "platform/NotificationVo.h"

namespace velmora {

// Base of the services of the device, such as sound and notifications. Get them from PlatformManager. Their functions
// never throw: if the device lacks something, they return a default value, and some of them also tell the user
// (DeviceHint). Slow functions dispatch their result as an event, so add the listener before the call.
class DeviceService : public EventDispatcher {
 public:
  void addEventListeners(const QString& type, const Listener& listener, bool useCapture = false, int priority = 0) {
    addEventListener(type, listener, useCapture, priority);
  }
  void removeEventListeners(const QString& type, const Listener& listener, bool useCapture = false) {
    removeEventListener(type, listener, useCapture);
  }
};

// Plays voice messages, one at a time. Dispatches PLAYER_STATE when one has ended.
class ISoundManager : public DeviceService {
 public:
  static constexpr int PLAYING = 1;

  // Returns PLAYING if the message is going to be played, else another value. On a desktop, this can still fail: see
  // DesktopSoundManager::CANNOT_PLAY.
  virtual int play(const QString& path) = 0;
  virtual int stop() = 0;
};

class INetWorkManager : public DeviceService {
 public:
  virtual bool isAvailable() = 0;
  // Returns a network type of PlatformConstant, such as WIFI; null if it is unknown.
  virtual QString getType() = 0;
  // Opens the device's network settings; does nothing on iOS.
  virtual void set() = 0;
  virtual bool isSupported() = 0;
};

// Shows the recruiter a card with the résumé of a job seeker who has called. Dispatches PhoneListenerEvent. hangUp()
// does not end a call: it only dispatches PHONE_HUNG_UP_EVENT.
class IPhoneListenerManager : public DeviceService {
 public:
  virtual void hangUp(const QString& number) = 0;
  // Shows the card of a job seeker. Does nothing on iOS, or if the résumé has no name.
  virtual void showResume(const QJsonObject& resume = {}) = 0;
  virtual void showResumeInfoView(const QJsonObject& resume = {}) = 0;
};

// Finds the device's position. Dispatches GET_LOCATION_COMPLETE (AndLocationEvent) when the position and its city are
// known.
class ILocationManager : public DeviceService {
 public:
  QString city;                    // the last city that was found; empty if there is none yet
  std::shared_ptr<LocationVo> vo;  // the last position; null until there is one

  virtual void setLocation(bool isOpenGps, int timeSpanMs) = 0;
  virtual void startLocation() = 0;
  virtual void stopLocation() = 0;
  virtual void getNowLocation() = 0;
};

class IFileManager : public DeviceService {
 public:
  // Whether pictures and voice messages can be stored.
  virtual bool hasSDCard() = 0;
  // Shows a picture in the device's own viewer.
  virtual int openImage(const QString& path) = 0;
  virtual bool isSupported() = 0;
};

class ISystemmManager : public DeviceService {
 public:
  // The address book as getPhoneAddress() last read it: "name,number;" for each contact.
  QString phoneAddressData;
  // The call log that getHistoryContact() has read. It has "number,name,start,duration,type;" for each call, as in
  // "10086,Li,2015-03-03 09:05:07,60,1;". The type is 1 for an answered, 2 for an outgoing, 3 for a missed call.
  QString historyContactData;

  virtual void backHome() = 0;
  virtual bool isSupported() = 0;
  virtual void showAlert(const QString& title, const QString& message, const QString& buttonLabel, bool padMessage,
                         std::function<void()> onClose) = 0;
  // Closes the alert without calling its onClose.
  virtual void closeAlert() = 0;
  // Reads the address book into phoneAddressData, and returns it; null or empty if it cannot be read.
  // GET_ADDRESS_COMPLETE is dispatched, too.
  virtual QString getPhoneAddress() = 0;
  virtual QString getIosDeviceId(const QString& appId) = 0;
  virtual bool adaptSeven() = 0;
  // Reads the call log, stores it in historyContactData and returns it. GET_HISTORYCALL_COMPLETE is dispatched later.
  virtual QString getHistoryContact(int limit = 1) = 0;
  virtual void sendSMS(const QString& numbers, const QString& message) = 0;
  virtual bool setClipboardData(const QString& text) = 0;
};

// Records voice messages. Dispatches RECORD_AMPLITUDE (RecordEvent) during a recording.
class IRecordManager : public DeviceService {
 public:
  enum Result { STARTED = 1, NOT_READY = 0, FILE_ERROR = -1, FAILED = -2 };

  // Returns a Result. A recording that is still running is ended first.
  virtual int startRecord(const QString& directory, const QString& fileName) = 0;
  // When this function returns, the recorded file is finished. If the disk was full, a part of the recording is
  // missing.
  virtual void stopRecord() = 0;
};

class IPushManager : public DeviceService {
 public:
  // Returns the number by which servers tell this device from others; null or empty if it has none.
  virtual QString imei() = 0;
  virtual void registerPush(const QString& appId, std::function<void(const QString& registrationId)> callback) = 0;
};

// Shows notifications. A notification replaces the earlier one with the same code. Dispatches NOTIFICATION_ACTION
// (NotificationEvent) when the user taps one.
// A new notification needs a tickerText: without one, notifyUser() at most updates an earlier notification.
class INotificationManager : public DeviceService {
 public:
  virtual void cancel(const QString& code) = 0;
  virtual void cancelAll() = 0;
  virtual bool isSupported() = 0;
  virtual QString notifyUser(const QString& code, const NotificationVo& vo) = 0;
};

}  // namespace velmora
