#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>

namespace localserver {

// A post as the forms send it: the document <Info>.
struct PostDocument {
  using Values = QHash<QString, QString>;

  // Empty for what is no such document.
  static PostDocument read(const QString& xml);

  Values info;        // its elements, without their escapes
  Values parameters;  // what "Paras" holds
};

}  // namespace localserver
