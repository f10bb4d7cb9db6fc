#pragma once

#include <QtCore/QHash>
#include <QtCore/QStringList>
#include <bitset>
#include <memory>

namespace SQLite {
class Database;
}

namespace velmora {

// Converts names to pinyin, so that users find "小明" when they type "xiaoming". A character without a known spelling
// stays as it is.
class StringToPinYin {
 public:
  static StringToPinYin& getInstance();
  explicit StringToPinYin(const QString& file);
  ~StringToPinYin();

  // Returns the pinyin spellings by which a name is found: "xiao,xiaoming,x,xm" for "小明". For more than four
  // characters, returns only the spellings and initials of the single characters, since there would be too many
  // combinations.
  QString StringToPY(const QString& text);

 private:
  QStringList readingsOf(QChar character);

  // Readings are loaded in blocks of 256 characters, when a name first needs them: loading all at once would block the
  // window.
  std::unique_ptr<SQLite::Database> file_;
  std::bitset<256> isRead_;
  QHash<char16_t, QByteArray> readings_;  // the readings of each character, separated by spaces
};

}  // namespace velmora
