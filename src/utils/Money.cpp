#include "utils/Money.h"

#include <QtCore/QLocale>
#include <QtCore/QRegularExpression>

namespace velmora {

std::optional<Money> Money::fromYuan(QStringView text) {
  // At most 13 digits of yuan, so that thousands of amounts can be added up without an overflow.
  static const QRegularExpression decimal(R"(\A([+-]?)(?=\.?[0-9])([0-9]{0,13})(?:\.([0-9]*))?\z)");
  const QRegularExpressionMatch parts = decimal.match(text.trimmed().toString());
  if (!parts.hasMatch()) return std::nullopt;
  const bool isNegative = parts.captured(1) == "-";
  const QString fraction = parts.captured(3).leftJustified(2, '0');
  const QString rest = fraction.mid(2);
  const QString half = QString("5").leftJustified(rest.size(), '0');
  const bool grows = isNegative ? rest > half : rest >= half;
  const qint64 fen = (parts.captured(2) + fraction.left(2)).toLongLong() + grows;
  return Money(isNegative ? -fen : fen);
}

// Converts through text to round correctly: as doubles, 1.005 times 100 is a little less than 100.5.
std::optional<Money> Money::fromYuan(double yuan) {
  return fromYuan(QString::number(yuan, 'f', QLocale::FloatingPointShortest));
}

QString Money::text() const {
  const qint64 yuan = qAbs(fen_ / 100), fen = qAbs(fen_ % 100);
  const QString whole = (fen_ < 0 ? "-" : "") + QString::number(yuan);
  if (fen == 0) return whole;
  return whole + '.' + QString::number(fen / 10) + (fen % 10 ? QString::number(fen % 10) : QString());
}

}  // namespace velmora
