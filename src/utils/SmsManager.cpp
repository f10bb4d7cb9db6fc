#include "utils/SmsManager.h"

#include <QtGui/QDesktopServices>

#include "runtime/PhoneNumber.h"

namespace velmora {
namespace {

constexpr char16_t PAUSES[] = u",;转分", BETWEEN_NUMBERS[] = u"/、|";
// The least digits of an ordinary phone number. If fewer digits follow a phone number, they usually belong to this
// number, for example as its extension.
constexpr int SHORTEST_NUMBER = 7;
constexpr int SHORTEST_SERVICE = 3;  // least digits of a service number, such as 110
constexpr int COUNTRY = 4;           // digits of a country code, as in 0086

bool isDigit(QChar character) {
  return character >= u'0' && character <= u'9';
}

// Whether the phone number ends before `rest`, the text after it. It does if a separator such as "/" follows, or a
// group of digits that is long enough for another phone number.
bool endsNumber(QStringView rest) {
  if (QStringView(BETWEEN_NUMBERS).contains(rest.front())) return true;
  int digits = 0;
  for (const QChar character : rest) {
    if (digits > 0 && !isDigit(character) && character != u'-') break;
    digits += isDigit(character);
  }
  return digits >= SHORTEST_NUMBER;
}

// Whether the phone number ends here: `number` is a complete mobile number, and the text after it (`rest`) does not
// begin with an extension.
bool endsMobile(const QString& number, QStringView rest) {
  static const QRegularExpression mobile(R"(\A1[3-9]\d{9}\z)");
  if (!mobile.match(asDialled(number)).hasMatch()) return false;
  while (rest.startsWith(u' ') || rest.startsWith(u'(')) rest = rest.mid(1);
  return !QStringView(PAUSES).contains(rest.left(1));
}

QString dialled(const QString& written) {
  const QString text = written.normalized(QString::NormalizationForm_KC);
  QString number;
  int digits = 0;
  for (qsizetype at = 0; at < text.size(); ++at) {
    const QChar character = text[at];
    if (isDigit(character)) {
      number += character;
      ++digits;
    } else if (const QStringView rest = QStringView(text).mid(at);
               endsMobile(number, rest) ||
               (digits >= SHORTEST_NUMBER + (number.startsWith(u"00") ? COUNTRY : 0) && endsNumber(rest))) {
      break;
    } else if (digits > 0 ? character == u'-' : character == u'+' && number.isEmpty()) {
      number += character;
    } else if (digits > 0 && QStringView(PAUSES).contains(character) && !number.endsWith(u',')) {
      number += u',';
    }
  }
  return digits > 0 ? number : QString();
}

QUrl linkTo(const QString& scheme, const QString& number) {
  QUrl link;
  link.setScheme(scheme);
  link.setPath(number);
  return link;
}

}  // namespace

std::function<bool(const QUrl&)> SmsManager::openLink = [](const QUrl& link) {
  return QDesktopServices::openUrl(link);
};

bool SmsManager::sendMessage(const QString& text) {
  const QString number = recipient(text);
  if (!number.isEmpty()) openLink(linkTo("sms", number));
  return !number.isEmpty();
}

bool SmsManager::call(const QString& text, const std::function<void()>& isDialled) {
  const QString number = dialled(text);
  if (!number.isEmpty() && openLink(linkTo("tel", number)) && isDialled) isDialled();
  return !number.isEmpty();
}

bool SmsManager::canCall(const QString& text) {
  const QString number = recipient(text);
  const auto digits = std::ranges::count_if(number, isDigit);
  return digits >= (number.startsWith(u"00") ? SHORTEST_NUMBER : SHORTEST_SERVICE);
}

// Leaves out an extension, which a short message app would take for a second recipient.
QString SmsManager::recipient(const QString& number) {
  return dialled(number).section(',', 0, 0);
}

QString SmsManager::recipients(const QString& numbers, QChar separator) {
  QStringList all = numbers.split(separator);
  for (QString& number : all) number = recipient(number);
  return all.join(separator);
}

}  // namespace velmora
