#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// The quiet hours in the user's settings, as a text: see LocaluserRow::quietHours.
class SetNotDisturbProxy : public TableProxy<SetNotDisturbProxy> {
 public:
  // Returns the quiet hours of the first row, or the default if there is none; nullopt if they could not be read.
  std::optional<QString> check_setnotdisturb();
  // Returns false and changes nothing if the text is empty.
  bool update_setnotdisturb(const QString& value);
};

}  // namespace velmora
