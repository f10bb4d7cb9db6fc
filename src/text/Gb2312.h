#pragma once

#include <QtCore/QtGlobal>

namespace velmora {

// Returns the two-byte code of a character in the GB2312 character set; 0 if the set does not have it. The codes of
// common Chinese characters, 0xB0A1 to 0xD7F9, are in the order of their pinyin.
quint16 gb2312Code(char16_t character);

}  // namespace velmora
