#pragma once

#include <QtCore/QList>
#include <QtCore/QString>
#include <concepts>

#include "utils/Money.h"

namespace velmora {

// A name and its value, as the merchant typed it. The call escapes the value, so that it stays one parameter.
class Parameter {
 public:
  Parameter(const QString& name, const QString& value) : name_(name), value_(value) {}
  Parameter(const QString& name, Money yuan) : Parameter(name, yuan.text()) {}
  template <class Number>
  requires std::integral<Number> || std::is_enum_v<Number> Parameter(const QString& name, Number number)
      : Parameter(name, QString::number(+number)) {}
  // Creates a parameter whose value is escaped already, and is sent to the IM server as it is.
  static Parameter escaped(const QString& name, const QString& value);

  const QString& name() const { return name_; }
  QString value() const;
  // Returns "name=value" as the IM server expects it: only "%", "&", "+", "=" and "#" are escaped.
  QString pair() const;

 private:
  QString name_, value_;
  bool isEscaped_ = false;
};

using Parameters = QList<Parameter>;

QList<QString> pairsOf(const Parameters& parameters);
// Returns the address with these parameters at the end of its query.
QString withQuery(const QString& address, const Parameters& parameters);

}  // namespace velmora
