#pragma once

#include <QtCore/QString>

namespace velmora {

inline constexpr char NOT_KNOWN[] = "--";

// Returns a count or an amount as the screens show it: "--" while `told` is empty, since the value is not known yet.
template <class Number>
QString figure(const Number& told) {
  if (!told) return NOT_KNOWN;
  if constexpr (requires { told->text(); })
    return told->text();
  else
    return QString::number(*told);
}

}  // namespace velmora
