#pragma once

#include <QtCore/QPointer>

#include "platform/DeviceServices.h"
#include "runtime/Clock.h"

class QMessageBox;

namespace velmora {

// The clipboard, alerts and text messages (SMS) of a desktop computer. It has no address book and no call log, so both
// are read from files that a developer can write (see DeviceFiles).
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
  // Returns at most `limit` records of a file, each as its fields joined by "," and ended by ";"; null if the file is
  // missing or cannot be read.
  static QString records(const QString& file, const QStringList& fields, int limit);

  QPointer<QMessageBox> alert_;
  Timer addressRead_, callsRead_;
};

}  // namespace velmora
