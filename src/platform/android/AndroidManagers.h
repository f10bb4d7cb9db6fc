#pragma once

#include "platform/RefreshingLocation.h"
#include "platform/ResumeCard.h"
#include "platform/android/Extensions.h"

// The device services of an Android phone. They call the phone's native code through the classes in Extensions.h.
namespace velmora {

class AndSoundManager : public ToldByPhone<ISoundManager, PlaySound> {
 public:
  int play(const QString& path) override { return phone_.play(path); }
  int stop() override { return phone_.stop(); }
};

class AndNetWorkManager : public INetWorkManager {
 public:
  bool isAvailable() override { return network_.isAvailable(); }
  QString getType() override { return network_.getType(); }
  void set() override;
  bool isSupported() override { return network_.isSupported(); }

 private:
  NetWorkManager network_;
  std::unique_ptr<AndContactExt> settings_;
};

class AndRecordManager : public ToldByPhone<IRecordManager, Record> {
 public:
  int startRecord(const QString& directory, const QString& fileName) override {
    return phone_.startRecord(directory, fileName);
  }
  void stopRecord() override { phone_.stopRecord(); }
};

class AndFileManager : public IFileManager {
 public:
  bool hasSDCard() override { return files_.hasSDCard(); }
  int openImage(const QString& path) override;
  bool isSupported() override { return files_.isSupported(); }

 private:
  FileManager files_;
};

class AndPushManager : public IPushManager {
 public:
  QString imei() override;
  void registerPush(const QString& appId, std::function<void(const QString&)> callback) override;

 private:
  Mipush& push();

  std::unique_ptr<Mipush> push_;
  QString imei_;
};

class AndSystemManager : public ISystemmManager {
 public:
  void backHome() override { system_.backHome(); }
  bool isSupported() override { return system_.isSupported(); }
  void showAlert(const QString&, const QString&, const QString&, bool, std::function<void()>) override {}
  void closeAlert() override {}
  QString getPhoneAddress() override;
  QString getIosDeviceId(const QString&) override { return {}; }
  bool adaptSeven() override { return false; }
  QString getHistoryContact(int limit) override;
  void sendSMS(const QString& numbers, const QString& message) override;
  bool setClipboardData(const QString& text) override { return system_.setPrimaryClip(text); }
  void addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) override {
    contacts().addEventListener(type, listener, useCapture, priority);
  }
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture) override {
    contacts().removeEventListener(type, listener, useCapture);
  }

 private:
  AndContactExt& contacts();

  SystemManager system_;
  std::unique_ptr<AndContactExt> contacts_;
};

class AndPhoneListenerManager : public CallerNews {
 public:
  AndPhoneListenerManager();
  void showResume(const QJsonObject& resume) override;

 private:
  void onIncoming(EventObject&) { hangUp(phone_.getIncomingNumber()); }
  void onMore(EventObject&);
  void onOff(EventObject&);

  PhoneStatManager phone_;
};

class AndLocationManager : public RefreshingLocation {
 public:
  static constexpr int NEAR_PLACES = 7;

  AndLocationManager();
  void setLocation(bool isOpenGps, int timeSpanMs) override;

 protected:
  void beginFinding() override { phone_.startLocation(); }
  void endFinding() override { phone_.stopLocation(); }
  void findNow() override;

 private:
  void onFix(AndContactExt::FixEvent& event);

  AndContactExt phone_;
};

class AndNotificationManager : public ToldByPhone<INotificationManager, NotificationExtension> {
 public:
  void cancel(const QString& code) override { phone_.cancel(code); }
  void cancelAll() override { phone_.cancelAll(); }
  bool isSupported() override { return phone_.isSupported(); }
  // Ignores a notification without a ticker text, which would only update an earlier one. The user may have removed
  // that earlier one, and the update would bring it back.
  QString notifyUser(const QString& code, const NotificationVo& vo) override {
    return vo.tickerText.isEmpty() ? QString() : phone_.notifyUser(code, vo);
  }
};

}  // namespace velmora
