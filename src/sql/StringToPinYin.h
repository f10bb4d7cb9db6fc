#pragma once

#include <QtCore/QHash>
#include <QtCore/QStringList>
#include <bitset>
#include <memory>

namespace SQLite {
class Database;
}

namespace velmora {

// Turns names into the pinyin forms by which they are searched. The readings of the characters come with the app; a
// character without one stands for itself.
class StringToPinYin {
 public:
  static StringToPinYin& getInstance();
  explicit StringToPinYin(const QString& file);
  ~StringToPinYin();

  // "小明" gives "xiao,xiaoming,x,xm". Texts of more than four characters give no combinations.
  QString StringToPY(const QString& text);

 private:
  QStringList readingsOf(QChar character);

  // Read in blocks of 256 characters when a name first needs them: all at once would hold up the window.
  std::unique_ptr<SQLite::Database> file_;
  std::bitset<256> isRead_;
  QHash<char16_t, QByteArray> readings_;  // with spaces between them
};

}  // namespace velmora
