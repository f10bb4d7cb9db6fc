#pragma once

#include "imsocket/vip/FormItems.h"

namespace velmora {

// Whether a server's pattern is found in the value. One that cannot be read objects to nothing, for the server judges
// the post in the end; one that takes too many steps is not found.
bool isFoundIn(const QString& value, const QString& pattern);

// The same for a rule, in which "u4e00", with or without a backslash, stands for that character.
bool obeys(const QString& value, const UnitParameterRegex& rule);

}  // namespace velmora
