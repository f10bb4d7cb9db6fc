#include "utils/SmsManager.h"

#include <QtGui/QDesktopServices>

namespace velmora {
namespace {

constexpr char16_t PAUSES[] = u",;转";

QString dialled(const QString& text) {
  QString number;
  bool hasDigit = false;
  for (const QChar character : text.normalized(QString::NormalizationForm_KC)) {
    const bool isDigit = character >= u'0' && character <= u'9';
    if (isDigit || (hasDigit ? character == u'-' : character == u'+' && number.isEmpty()))
      number += character;
    else if (hasDigit && QStringView(PAUSES).contains(character))
      number += u',';
    hasDigit |= isDigit;
  }
  return hasDigit ? number : QString();
}

bool open(const QString& scheme, const QString& number) {
  if (number.isEmpty()) return false;
  QUrl link;
  link.setScheme(scheme);
  link.setPath(number);
  SmsManager::openLink(link);
  return true;
}

}  // namespace

std::function<void(const QUrl&)> SmsManager::openLink = [](const QUrl& link) { QDesktopServices::openUrl(link); };

bool SmsManager::sendMessage(const QString& number) {
  return open("sms", recipient(number));
}

bool SmsManager::call(const QString& number) {
  return open("tel", dialled(number));
}

// To a composer, what follows a pause would be a second recipient.
QString SmsManager::recipient(const QString& number) {
  return dialled(number).section(',', 0, 0);
}

QString SmsManager::recipients(const QString& numbers, QChar separator) {
  QStringList all = numbers.split(separator);
  for (QString& number : all) number = recipient(number);
  return all.join(separator);
}

}  // namespace velmora
