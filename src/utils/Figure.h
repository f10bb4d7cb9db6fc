#pragma once

#include <QtCore/QString>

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

}  // namespace velmora
