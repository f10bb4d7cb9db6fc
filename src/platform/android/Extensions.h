#pragma once

#include "platform/DeviceServices.h"
#include "platform/android/Extention.h"

// Each class calls one group of functions in the phone's native code. Do not change the function names, arguments and
// results in Extensions.cpp: the native code relies on them.
namespace velmora {

class PackageManager : public Extention {
 public:
  PackageManager() : Extention("packagenative") {}
  bool hasApplication(const QString& packName, const QString& actvityName = "");
  void uninstallApplication(const QString& packName);
};

// Reports incoming calls, and shows a card about the caller. Each status code of the phone's native code is dispatched
// as an event with the same name, such as EVENT_INCOMING.
class PhoneStatManager : public Extention {
 public:
  static constexpr char EVENT_INCOMING[] = "event_incoming";
  static constexpr char EVENT_MORE[] = "event_more";  // the user has tapped the card's "more" button
  static constexpr char EVENT_OFF[] = "event_off";    // the user wants no more cards

  PhoneStatManager() : Extention("phonestatcontext") {}
  QString getIncomingNumber();
  void popupDialog(const QString& id, const QString& title, const QString& msg);
  // Returns the `id` given to popupDialog() for the card whose "more" button was tapped.
  QString getInfoId();

 protected:
  void onStatusEventReceived(StatusEvent& event) override;
};

class Record : public Extention {
 public:
  Record() : Extention("recordextensioncontext") {}
  int startRecord(const QString& path, const QString& fileName);
  void stopRecord();

 protected:
  void onStatusEventReceived(StatusEvent& event) override;
};

class AlarmManager : public Extention {
 public:
  AlarmManager();
  void start(int time);
  void stop();

 protected:
  void onStatusEventReceived(StatusEvent& event) override;
};

class PlaySound : public Extention {
 public:
  PlaySound() : Extention("mediaplayercontext") {}
  int play(const QString& path);
  int stop();

 protected:
  void onStatusEventReceived(StatusEvent& event) override;
};

class FileManager : public Extention {
 public:
  FileManager() : Extention("filecontext") {}
  bool hasSDCard();
  int openImage(const QString& path);
};

class Mipush : public Extention {
 public:
  Mipush() : Extention("miPushContext") {}
  bool registerPush();
  QString getIMEI();
  QString getMAC();
};

class NetWorkManager : public Extention {
 public:
  NetWorkManager();
  bool isAvailable();
  QString getType();
  void set();
  bool isSupported() const override { return true; }
};

class SystemManager : public Extention {
 public:
  SystemManager() : Extention("systemcontext") {}
  void backHome();
  bool setPrimaryClip(const QString& str);
};

class NotificationExtension : public Extention {
 public:
  NotificationExtension();
  void cancel(const QString& notificationCode);
  void cancelAll();
  QString notifyUser(const QString& notificationCode, const NotificationVo& notification);

 protected:
  void onStatusEventReceived(StatusEvent& event) override;
};

// Reads the phone's address book, call log and position, and sends short messages.
class AndContactExt : public Extention {
 public:
  // A position as the phone reports it: seven fields, separated by "###".
  class FixEvent : public EventObject {
   public:
    static constexpr char GET_LOCATION_COMPLETE[] = "getLocationComplete";
    explicit FixEvent(QString data) : EventObject(GET_LOCATION_COMPLETE), data(std::move(data)) {}
    QString data;
  };

  AndContactExt();
  QString getAllContact();
  QString getHistoryContact(int limit = 1);
  void startLocation();
  void stopLocation();
  void setLocation(bool isOpenGps = true, int timeSpan = 3000, int poiNum = 5);
  void getNowLocation();
  void sendSMS(const QString& phoneNumbers, const QString& content);
  void actionSetting();

 protected:
  void onStatusEventReceived(StatusEvent& event) override;
};

}  // namespace velmora
