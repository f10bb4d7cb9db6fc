#include "utils/Json.h"

#include <QtCore/QLocale>
#include <cmath>

#include "runtime/Limits.h"
#include "utils/JSONUtil.h"

namespace velmora {
namespace {

constexpr qsizetype SAFE_DIGITS = 18;  // up to this length, Qt reads a whole number exactly, and not as a double

bool isDigits(QStringView text) {
  return !text.isEmpty() && std::all_of(text.begin(), text.end(), [](QChar c) { return c >= '0' && c <= '9'; });
}

// Changes a server's JSON so that Qt can read it. Very long whole numbers become texts, since Qt would not keep all
// their digits. Tabs become blanks, since JSON does not allow tabs within a text.
QString mended(const QString& json) {
  QString result;
  result.reserve(json.size());
  bool inText = false;
  for (qsizetype at = 0, end = 0; at < json.size(); at = end) {
    end = at + 1;
    if (json[at] == '"') inText = !inText;
    if (inText && json[at] == '\\') end = std::min(end + 1, json.size());
    if (!inText && (json[at].isDigit() || json[at] == '-'))
      while (end < json.size() && (json[end].isDigit() || QLatin1String(".eE+-").contains(json[end]))) ++end;
    const QStringView piece = QStringView(json).sliced(at, end - at);
    if (piece.size() > SAFE_DIGITS && isDigits(piece))
      result.append('"').append(piece).append('"');
    else
      result.append(piece);
  }
  return result.replace('\t', ' ');
}

}  // namespace

Json Json::parse(const QString& text) {
  if (text.size() > JSONUtil::LONGEST) return {};
  return Json(JSONUtil::decode(mended(text)).value_or(QJsonValue::Undefined));
}

QList<Json> Json::items() const {
  QList<Json> items;
  for (const QJsonValue& item : value_.toArray())
    if (items.size() < limits::RECORDS) items.append(Json(item));
  return items;
}

QString Json::text() const {
  if (value_.isBool()) return value_.toBool() ? "true" : "false";
  if (!value_.isDouble()) return value_.toString();
  if (const qint64 exact = value_.toInteger()) return QString::number(exact);
  return QString::number(value_.toDouble(), 'f', QLocale::FloatingPointShortest);
}

QString Json::id() const {
  const QString digits = text();
  return isDigits(digits) ? digits : QString();
}

std::optional<double> Json::number() const {
  if (value_.isDouble()) return value_.toDouble();
  bool isNumber = false;
  const double number = value_.toString().toDouble(&isNumber);
  return isNumber && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

std::optional<qint64> Json::wholeNumber() const {
  bool isWhole = false;
  if (const qint64 exact = text().toLongLong(&isWhole); isWhole) return exact;
  const std::optional<double> real = number();
  return real && std::abs(*real) < 0x1p63 ? std::optional(qint64(*real)) : std::nullopt;
}

int Json::toInt(int otherwise) const {
  const std::optional<qint64> number = wholeNumber();
  return number && std::in_range<int>(*number) ? int(*number) : otherwise;
}

std::optional<Money> Json::fen() const {
  const std::optional<qint64> fen = wholeNumber();
  return fen ? Money::fromYuan(Money::fromFen(*fen).text()) : std::nullopt;  // fromYuan() refuses excessive amounts
}

bool Json::flag() const {
  return text() == "true" || number().value_or(0) != 0;
}

}  // namespace velmora
