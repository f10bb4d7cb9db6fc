#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

// The door for XML that others wrote. False when it is not XML with one root element, or is nested too deeply.
bool parseOutsideXml(const QString& body, pugi::xml_document& document);

}  // namespace velmora
