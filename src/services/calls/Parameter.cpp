/*
 * Keeps a value in the form it was given, plain or escaped, and converts it on demand. pair()
 * escapes only plain values, while withQuery() starts from value(), so that an escaped value is
 * not escaped twice.
 */
#include "services/calls/Parameter.h"

#include <QtCore/QUrl>

namespace velmora {

Parameter Parameter::escaped(const QString& name, const QString& value) {
  Parameter parameter(name, value);
  parameter.isEscaped_ = true;
  return parameter;
}

QString Parameter::value() const {
  return isEscaped_ ? QUrl::fromPercentEncoding(value_.toUtf8()) : value_;
}

QString Parameter::pair() const {
  QString value = value_;
  // "%" must come first, or it would escape the percent signs of the other replacements. "a&b%"
  // becomes "a%26b%25".
  if (!isEscaped_)
    for (const char sign : {'%', '&', '+', '=', '#'}) value.replace(sign, QUrl::toPercentEncoding(QChar(sign)));
  return name_ + '=' + value;
}

QList<QString> pairsOf(const Parameters& parameters) {
  QList<QString> pairs;
  for (const Parameter& parameter : parameters) pairs.append(parameter.pair());
  return pairs;
}

QString withQuery(const QString& address, const Parameters& parameters) {
  // Parameters after a "#" would belong to the fragment: "/a?x=1#top" with y=2 becomes
  // "/a?x=1&y=2#top".
  QString result = address.section('#', 0, 0);
  const QString fragment = address.mid(result.size());
  for (const Parameter& parameter : parameters) {
    if (!result.endsWith('?') && !result.endsWith('&')) result += result.contains('?') ? '&' : '?';
    result += QUrl::toPercentEncoding(parameter.name()) + '=' + QUrl::toPercentEncoding(parameter.value());
  }
  return result + fragment;
}

}  // namespace velmora
