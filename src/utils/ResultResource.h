#pragma once

#include <QtCore/QString>

namespace velmora {

// What the user reads when a request ends with this ResultCode; null for codes without a text.
struct ResultResource {
  static QString getString(int code);
};

}  // namespace velmora
