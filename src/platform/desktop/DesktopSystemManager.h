#pragma once

#include <QtCore/QPointer>

#include "platform/DeviceServices.h"
#include "runtime/Clock.h"

class QMessageBox;

namespace velmora {

// Clipboard, alerts and messages of the desktop. Contacts and calls stand in contacts.json and calls.json.
class DesktopSystemManager : public ISystemmManager {
 public:
  ~DesktopSystemManager() override;
  void backHome() override;
  bool isSupported() override { return true; }
  void showAlert(const QString& title, const QString& message, const QString& buttonLabel, bool padMessage,
                 std::function<void()> onClose) override;
  void closeAlert() override;
  QString getPhoneAddress() override;
  QString getIosDeviceId(const QString&) override { return {}; }
  bool adaptSeven() override { return false; }
  QString getHistoryContact(int limit) override;
  void sendSMS(const QString& numbers, const QString& message) override;
  bool setClipboardData(const QString& text) override;

 private:
  // Each record of a file as its fields, joined; at most limit of them. Null when the device has no such file.
  static QString records(const QString& file, const QStringList& fields, int limit);

  QPointer<QMessageBox> alert_;
  Timer addressRead_, callsRead_;
};

}  // namespace velmora
