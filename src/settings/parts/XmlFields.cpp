/*
 * Turns a flat XML document into a lookup table. Comments and other nodes that are not elements
 * are skipped; if a name occurs twice, the last element wins.
 */
#include "settings/parts/XmlFields.h"

#include <pugixml.hpp>

namespace velmora {

QHash<QString, QString> xmlFieldsOf(const QString& document) {
  pugi::xml_document parsed;
  if (!parsed.load_string(document.toUtf8().constData())) return {};
  QHash<QString, QString> fields;
  for (const pugi::xml_node& field : parsed.document_element().children())
    if (field.type() == pugi::node_element) fields.insert(field.name(), QString(field.text().get()).trimmed());
  return fields;
}

}  // namespace velmora
