#include "utils/SmsManager.h"

#include <QtGui/QDesktopServices>

namespace velmora {
namespace {

void open(const QString& scheme, QString number) {
  number.removeIf([](QChar character) { return !QStringView(u"0123456789+-*#").contains(character); });
  if (number.isEmpty()) return;
  QUrl link;
  link.setScheme(scheme);
  link.setPath(number);
  SmsManager::openLink(link);
}

}  // namespace

std::function<void(const QUrl&)> SmsManager::openLink = [](const QUrl& link) { QDesktopServices::openUrl(link); };

void SmsManager::sendMessage(const QString& number) {
  open("sms", number);
}
void SmsManager::call(const QString& number) {
  open("tel", number);
}

}  // namespace velmora
