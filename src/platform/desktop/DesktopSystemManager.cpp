/*
 * Carries out device requests with Qt's own means: windows, one message box, the clipboard and an
 * "sms:" link. Contacts and calls take the same path: records() turns a JSON file into text, which
 * is kept in a member, returned, and announced by an event through a timer. The event is
 * dispatched even if the file is missing; the user then also sees a hint.
 */
#include "platform/desktop/DesktopSystemManager.h"

#include <QtGui/QClipboard>
#include <QtWidgets/QMessageBox>

#include "platform/DeviceHint.h"
#include "platform/DeviceLinks.h"
#include "platform/desktop/DeviceFiles.h"
#include "utils/SmsManager.h"

namespace velmora {

DesktopSystemManager::~DesktopSystemManager() {
  closeAlert();
}

void DesktopSystemManager::backHome() {
  // Hidden windows are left out, because showMinimized() would make them appear.
  for (QWidget* const window : QApplication::topLevelWidgets())
    if (window->isVisible()) window->showMinimized();
}

void DesktopSystemManager::showAlert(const QString& title, const QString& message, const QString& buttonLabel,
                                     bool padMessage, std::function<void()> onClose) {
  closeAlert();
  alert_ = new QMessageBox(QMessageBox::NoIcon, title, (padMessage ? "\n\n" : "") + message, QMessageBox::NoButton,
                           QApplication::activeWindow());
  // The box deletes itself when the user closes it. alert_ then becomes null, so a later
  // closeAlert() does nothing.
  alert_->setAttribute(Qt::WA_DeleteOnClose);
  alert_->setTextFormat(Qt::PlainText);
  alert_->addButton(buttonLabel, QMessageBox::AcceptRole);
  QObject::connect(alert_, &QDialog::finished, bound([onClose = std::move(onClose)](int) {
                     if (onClose) onClose();
                   }));
  alert_->open();
}

void DesktopSystemManager::closeAlert() {
  if (!alert_) return;
  // Cut the connections first, so that closing from code, also for the next alert, does not run
  // onClose.
  alert_->disconnect();
  delete alert_;
}

QString DesktopSystemManager::records(const QString& file, const QStringList& fields, int limit) {
  const QJsonDocument document = DeviceFiles::read(file);
  if (!document.isArray()) return {};
  // Empty but not null, unlike the result for a missing file: a file with an empty list causes no
  // hint.
  QString all = "";
  for (const QJsonValue& record : document.array()) {
    if (limit-- <= 0) break;
    QStringList texts;
    // Other code splits the text at ',' and ';', so replace these characters within a field. Their full-width forms
    // still separate a phone number from its extension.
    for (const QString& field : fields)
      texts.append(record[field].toVariant().toString().replace(',', u'，').replace(';', u'；'));
    // A record {"name": "Li;A", "number": "12"} gives "Li；A,12;". A missing field leaves an empty
    // text, so the others keep their places.
    all += texts.join(',') + ";";
  }
  return all;
}

QString DesktopSystemManager::getPhoneAddress() {
  phoneAddressData = records("contacts.json", {"name", "number"}, INT_MAX);
  if (phoneAddressData.isNull()) DeviceHint::show("此设备没有通讯录");
  addressRead_.start(0, [this] { dispatchEvent(EventObject(PlatformConstant::GET_ADDRESS_COMPLETE)); });
  return phoneAddressData;
}

QString DesktopSystemManager::getHistoryContact(int limit) {
  historyContactData = records("calls.json", {"number", "name", "start", "duration", "type"}, limit);
  if (historyContactData.isNull()) DeviceHint::show("此设备没有通话记录");
  callsRead_.start(0, [this] { dispatchEvent(EventObject(PlatformConstant::GET_HISTORYCALL_COMPLETE)); });
  return historyContactData;
}

void DesktopSystemManager::sendSMS(const QString& numbers, const QString& message) {
  const QStringList clean =
      SmsManager::recipients(QString(numbers).replace(';', ','), ',').split(',', Qt::SkipEmptyParts);
  if (clean.isEmpty()) return DeviceHint::show("没有可以发送短信的号码");
  QUrl link;
  link.setScheme("sms");
  link.setPath(clean.join(','));
  // Encoded, so that "&" or "#" does not end the text early: "A&B" becomes "body=A%26B".
  if (!message.isEmpty()) link.setQuery("body=" + QUrl::toPercentEncoding(message), QUrl::StrictMode);
  DeviceLinks::handOver(link);
}

bool DesktopSystemManager::setClipboardData(const QString& text) {
  QGuiApplication::clipboard()->setText(text);
  // setText() reports no failure, so read the text back.
  return QGuiApplication::clipboard()->text() == text;
}

}  // namespace velmora
