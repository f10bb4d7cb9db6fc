#pragma once

#include <QtCore/QJsonValue>
#include <QtCore/QList>
#include <functional>
#include <optional>

#include "utils/Money.h"

namespace velmora {

// Reads a server's JSON, and tolerates its errors: a number may be written as "0", and a field may be missing. No
// function fails: for a missing text, for example, text() returns null.
//
//   Order orderOf(const Json& row) { return {row["id"].id(), row["name"].text(), row["state"] == 1}; }
//   QList<Order> ordersOf(const Json& data) { return data["orders"].list(orderOf); }
class Json {
 public:
  Json() = default;  // a missing value
  explicit Json(const QJsonValue& value) : value_(value) {}
  // Returns a missing value if the text is not JSON, or is longer than JSONUtil::LONGEST.
  static Json parse(const QString& text);

  bool isMissing() const { return value_.isUndefined(); }
  bool isNull() const { return value_.isNull(); }
  bool hasValue() const { return !isMissing() && !isNull(); }
  bool isObject() const { return value_.isObject(); }
  bool isList() const { return value_.isArray(); }
  const QJsonValue& value() const { return value_; }

  Json operator[](const char* key) const { return Json(value_[QLatin1String(key)]); }
  // Returns the elements of a list, at most limits::RECORDS; empty if the value is not a list.
  QList<Json> items() const;
  template <class Read>
  auto list(Read read) const {
    QList<std::decay_t<std::invoke_result_t<Read, const Json&>>> rows;
    for (const Json& item : items()) rows.append(std::invoke(read, item));
    return rows;
  }

  // Returns a text as it is, a number in plain digits ("1000" for 1e3), and a truth value as "true" or "false". Returns
  // null for anything else.
  QString text() const;
  // Returns an id of digits, however many. Returns an empty text if the value has any other character, so that the
  // result is safe in a URL.
  QString id() const;
  // These accept a number or a text with a number. Functions that return a whole number drop the fraction.
  std::optional<double> number() const;
  std::optional<qint64> wholeNumber() const;
  int toInt(int otherwise = 0) const;
  std::optional<Money> yuan() const { return Money::fromYuan(text()); }
  std::optional<Money> fen() const;
  // True for true, "true" and every number but 0.
  bool flag() const;

  // Compares by value: "0" equals 0. Returns false for every number if the value is missing, null or empty.
  bool operator==(int other) const { return number() == other; }

 private:
  QJsonValue value_ = QJsonValue::Undefined;
};

}  // namespace velmora
