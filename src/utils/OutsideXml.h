#pragma once

#include <pugixml.hpp>

#include <QtCore/QString>

namespace velmora {

// Parses XML from outside the app. Returns false if it is not XML with one root element, or is nested too deeply.
bool parseOutsideXml(const QString& body, pugi::xml_document& document);

// Returns the text without the characters that XML forbids. Use it for each text that is sent within XML: a single
// forbidden character would make the whole message unreadable. Characters such as "<" stay, since pugixml escapes them
// when it writes the XML.
QByteArray xmlText(QString text);

}  // namespace velmora
