#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>

namespace localserver {

// A post as the forms send it: the document <Info>.
struct PostDocument {
  using Values = QHash<QString, QString>;

  // Parses a post. `info` is empty if `xml` is malformed or is not a document <Info>.
  static PostDocument read(const QString& xml);
  // Decodes the percent escapes in the text of an element. A percent sign that begins no escape stays.
  static QString unescaped(QString text);
  // Parses the content of the element "Paras": "name|value$name|value".
  static Values valuesIn(const QString& parameters);

  Values info;  // the elements by name, with their escapes decoded
  Values parameters;
};

}  // namespace localserver
