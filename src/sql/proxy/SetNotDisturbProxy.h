#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// The quiet hours in the user's settings.
class SetNotDisturbProxy : public TableProxy<SetNotDisturbProxy> {
 public:
  // The text of the first row, or the default when there is none; nothing when it could not be read.
  std::optional<QString> check_setnotdisturb();
  // An empty text changes nothing.
  bool update_setnotdisturb(const QString& value);
};

}  // namespace velmora
