#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>

namespace localserver {

// A post as the forms send it: the document <Info>.
struct PostDocument {
  using Values = QHash<QString, QString>;

  // Empty for what is no such document.
  static PostDocument read(const QString& xml);
  // The text of an element. A percent sign that begins no escape stands for itself.
  static QString unescaped(QString text);
  // What "Paras" holds: "name|value$name|value".
  static Values valuesIn(const QString& parameters);

  Values info;  // its elements, without their escapes
  Values parameters;
};

}  // namespace localserver
