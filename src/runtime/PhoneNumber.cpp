#include "runtime/PhoneNumber.h"

#include <QtCore/QRegularExpression>

namespace velmora {

bool isUnseen(QChar character) {
  constexpr QChar JOINER(0x200D);  // joins several emoji into one
  return character.isSpace() || (character.category() == QChar::Other_Format && character != JOINER);
}

QString asDialled(const QString& text) {
  constexpr int LONGEST = 40;
  // Dashes are allowed in these places only. Elsewhere they separate two numbers, such as prices.
  static const QRegularExpression mobile(
      R"(\A(?:(?:\+|00)?86-?)?(1[3-9]\d-?\d{4}-?\d{4}|1-[3-9]\d\d-\d{3}-\d{4})\z)"),
      fixedLine(R"(\A0\d{2,3}-?[2-9]\d{6,7}\z)");
  if (text.size() > LONGEST) return text;
  QString number = text.normalized(QString::NormalizationForm_KC);
  number.removeIf(isUnseen);
  if (number.endsWith(u'。')) number.chop(1);  // added by dictation
  if (const auto found = mobile.match(number); found.hasMatch()) return found.captured(1).remove('-');
  return fixedLine.match(number).hasMatch() ? number : text;
}

bool beginsMobile(const QString& text) {
  static const QRegularExpression mobile(
      R"(\A(?:(?:\+|00)?86)?[- ]?1[3-9](?:\d{0,9}|\d[- ]\d{0,4}|\d[- ]\d{4}[- ]\d{0,4})\z)");
  return mobile.match(text).hasMatch();
}

}  // namespace velmora
