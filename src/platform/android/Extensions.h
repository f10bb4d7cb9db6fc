#pragma once

#include "platform/DeviceServices.h"
#include "platform/android/Extention.h"

// The contexts of the phone's extension, one class each. The native side is bound to the names, arguments and results
// that stand in Extensions.cpp.
namespace velmora {

class PackageManager : public Extention {
 public:
  PackageManager() : Extention("packagenative") {}
  bool hasApplication(const QString& packName, const QString& actvityName = "");
  void uninstallApplication(const QString& packName);
};

// Incoming calls, and the card that is shown for one. Every status becomes an event of that name.
class PhoneStatManager : public Extention {
 public:
  static constexpr char EVENT_INCOMING[] = "event_incoming";
  static constexpr char EVENT_MORE[] = "event_more";  // the card's more button
  static constexpr char EVENT_OFF[] = "event_off";    // the user wants no more cards

  PhoneStatManager() : Extention("phonestatcontext") {}
  QString getIncomingNumber();
  void popupDialog(const QString& id, const QString& title, const QString& msg);
  // The id of the card whose more button was pressed.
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

// Contacts, call log, positions and messages.
class AndContactExt : public Extention {
 public:
  // A position as the phone tells it: seven fields between "###".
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
