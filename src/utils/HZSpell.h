#pragma once

#include <QtCore/QString>

namespace velmora {

// Chinese text as pinyin, one character at a time: lower case, without tones. Rare hanzi and everything else stay as
// they are, and white space around the result goes.
struct HZSpell {
  // The first letters only: the key that contacts are sorted by.
  static QString getFirstChar(const QString& text);
  static QString getFullPinyin(const QString& text);
};

}  // namespace velmora
