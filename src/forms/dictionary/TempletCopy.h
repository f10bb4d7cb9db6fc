#pragma once

#include <QtCore/QString>
#include <memory>
#include <pugixml.hpp>

namespace velmora {

using Templet = std::shared_ptr<const pugi::xml_document>;

// Reads and writes the copy of a form's template on the device, and parses a fetched one. Failures are logged.
namespace TempletCopy {

// Returns null unless the file holds a template of this version.
Templet read(const QString& path, const QString& version);
void write(const QString& path, const QByteArray& text);

void logFetch(const QString& what);
// Returns null if the text is not XML.
Templet parseFetched(const QByteArray& text);

}  // namespace TempletCopy

}  // namespace velmora
