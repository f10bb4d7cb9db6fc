#pragma once

#include <QtCore/QStringList>
#include <memory>

namespace SQLite {
class Database;
class Statement;
}  // namespace SQLite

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
  QStringList readings(QChar character);

  std::unique_ptr<SQLite::Database> database_;
  std::unique_ptr<SQLite::Statement> lookup_;
};

}  // namespace velmora
