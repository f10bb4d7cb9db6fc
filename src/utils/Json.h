#pragma once

#include <QtCore/QJsonValue>
#include <QtCore/QList>
#include <functional>
#include <optional>

#include "utils/Money.h"

namespace velmora {

// A value from a server, read loosely: servers write 0 and "0" as they please, and leave out what they like. Whatever
// is asked of whatever came, there is an answer.
//
//   Order orderOf(const Json& row) { return {row["id"].id(), row["name"].text(), row["state"] == 1}; }
//   QList<Order> ordersOf(const Json& data) { return data["orders"].list(orderOf); }
class Json {
 public:
  Json() = default;  // missing
  explicit Json(const QJsonValue& value) : value_(value) {}
  // Missing when the text is not JSON.
  static Json parse(const QString& text);

  bool isMissing() const { return value_.isUndefined(); }
  bool isNull() const { return value_.isNull(); }
  bool hasValue() const { return !isMissing() && !isNull(); }
  bool isObject() const { return value_.isObject(); }
  bool isList() const { return value_.isArray(); }
  const QJsonValue& value() const { return value_; }

  Json operator[](const char* key) const { return Json(value_[QLatin1String(key)]); }
  // Empty for what is no list.
  QList<Json> items() const;
  template <class Read>
  auto list(Read read) const {
    QList<std::decay_t<std::invoke_result_t<Read, const Json&>>> rows;
    for (const Json& item : items()) rows.append(std::invoke(read, item));
    return rows;
  }

  // A text, or a number or truth value as it is written; null for anything else.
  QString text() const;
  // Digits, however many, and therefore safe in an address; empty for anything else.
  QString id() const;
  // These take a number or the text of one. A whole number loses its fraction.
  std::optional<double> number() const;
  std::optional<qint64> wholeNumber() const;
  int toInt(int otherwise = 0) const;
  std::optional<Money> yuan() const { return Money::fromYuan(text()); }
  std::optional<Money> fen() const;
  // True for true, "true" and every number but 0.
  bool flag() const;

  // By value: "0" equals 0, and what is missing, null or empty equals no number.
  bool operator==(int other) const { return number() == other; }

 private:
  QJsonValue value_ = QJsonValue::Undefined;
};

}  // namespace velmora
