#pragma once

#include <QtCore/QStringList>

namespace velmora {

inline constexpr char NOT_KNOWN[] = "--";

// A count or an amount as the screens show it: one that nobody has told yet is no 0.
template <class Number>
QString figure(const Number& told) {
  if (!told) return NOT_KNOWN;
  if constexpr (requires { told->text(); })
    return told->text();
  else
    return QString::number(*told);
}

// A line of facts, without those that nobody has told.
inline QString factLine(QStringList facts, const QString& between) {
  facts.removeAll("");
  return facts.join(between);
}

}  // namespace velmora
