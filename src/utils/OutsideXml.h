#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

// The door for XML that others wrote. False when it is not XML with one root element, or is nested too deeply.
bool parseOutsideXml(const QString& body, pugi::xml_document& document);

// A text for XML that others are to read. What XML cannot hold is left out: it would make the whole unreadable.
QByteArray xmlText(QString text);

}  // namespace velmora
