#pragma once

#include <QtCore/QtGlobal>

namespace velmora {

// The GB2312 code of a character: lead byte * 256 + trail byte, or 0 when the set does not have it. The common hanzi,
// 0xB0A1 to 0xD7F9, are ordered by their pinyin.
quint16 gb2312Code(char16_t character);

}  // namespace velmora
