#pragma once

#include "imsocket/vip/FormItems.h"

namespace velmora {

// Whether the server's pattern matches somewhere in the value. A search that takes too many steps is stopped, so that
// it does not block the app, and counts as no match. An invalid pattern counts as a match, so that it does not keep the
// merchant from publishing.
bool isFoundIn(const QString& value, const QString& pattern);

// Whether the value matches the rule's pattern. In the pattern, the server may write a character as its hexadecimal
// code: both "\u4e00" and "u4e00" stand for U+4E00.
bool obeys(const QString& value, const UnitParameterRegex& rule);

}  // namespace velmora
