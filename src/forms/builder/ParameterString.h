#pragma once

#include <QtCore/QHash>
#include <QtCore/QStringList>

namespace velmora {

// The values of a form in one text, as posts and drafts carry them: "name|value$name|value". The format knows no
// escapes, so within a value the two signs stand in their full-width forms.
class ParameterString {
 public:
  // What follows each name, with the signs as they were typed.
  static QHash<QString, QStringList> read(const QString& text);
  // The text with this value in the place of the one that it has under that name.
  static QString with(const QString& text, const QString& name, const QString& value);

  // A name and its value; a draft may keep more behind them.
  void add(QStringList entry);
  QString text() const;

 private:
  QStringList entries_;
};

}  // namespace velmora
