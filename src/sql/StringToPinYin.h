#pragma once

#include <QtCore/QHash>
#include <QtCore/QStringList>

namespace velmora {

// Turns names into the pinyin forms by which they are searched. The readings of the characters come with the app and
// are in memory from the first name on; a character without one stands for itself.
class StringToPinYin {
 public:
  static StringToPinYin& getInstance();
  explicit StringToPinYin(const QString& file);

  // "小明" gives "xiao,xiaoming,x,xm". Texts of more than four characters give no combinations.
  QString StringToPY(const QString& text) const;

 private:
  QHash<char16_t, QByteArray> readings_;  // with spaces between them
};

}  // namespace velmora
