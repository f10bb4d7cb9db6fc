#pragma once

#include <QtCore/QString>

namespace velmora {

// The texts that tell the user why a request has failed, by its ResultCode; null for codes without a text.
struct ResultResource {
  static QString getString(int code);
};

}  // namespace velmora
