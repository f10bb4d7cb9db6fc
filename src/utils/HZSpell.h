#pragma once

#include <QtCore/QString>

namespace velmora {

// Converts Chinese text to pinyin: "北京" becomes "beijing". Rare Chinese characters and all other characters stay as
// they are, but white space at both ends is removed.
struct HZSpell {
  // Returns only the first letter of each syllable. The contacts of the device's address book are sorted by it.
  static QString getFirstChar(const QString& text);
  static QString getFullPinyin(const QString& text);
};

}  // namespace velmora
