#pragma once

#include <QtCore/QHash>
#include <QtCore/QStringList>

namespace velmora {

// The values of a form as one text, such as "name|value$name|value". The characters "$" and "|" within a value are
// replaced by "＄" and "｜".
class ParameterString {
 public:
  // Returns each entry's value and further parts by the entry's name. Full-width forms are turned back into "$" and
  // "|".
  static QHash<QString, QStringList> read(const QString& text);
  // Returns `text` with the value of `name` replaced; unchanged if it has no entry of that name. Further parts of the
  // entry are dropped.
  static QString with(const QString& text, const QString& name, const QString& value);

  // Adds an entry: a name, its value and, in a draft, more parts, such as the text that the field shows.
  void add(QStringList entry);
  QString text() const;

 private:
  QStringList entries_;
};

}  // namespace velmora
