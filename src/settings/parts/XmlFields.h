#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>

namespace velmora {

// The trimmed texts of the elements below a document's root, by their names. Empty for what is no XML.
QHash<QString, QString> xmlFieldsOf(const QString& document);

}  // namespace velmora
