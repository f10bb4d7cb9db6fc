#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>

namespace velmora {

// Returns the trimmed texts of the elements below the document's root, by their names; empty if the text is not XML.
QHash<QString, QString> xmlFieldsOf(const QString& document);

}  // namespace velmora
