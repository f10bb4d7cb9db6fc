#pragma once

#include <QtCore/QString>
#include <memory>
#include <pugixml.hpp>

namespace velmora {

using Templet = std::shared_ptr<const pugi::xml_document>;

// A form's template on the device, and on its way there. What goes wrong is logged.
namespace TempletCopy {

// Null unless the file holds a document of this version.
Templet read(const QString& path, const QString& version);
void write(const QString& path, const QByteArray& text);

void logFetch(const QString& what);
// Null for what is not XML.
Templet parseFetched(const QByteArray& text);

}  // namespace TempletCopy

}  // namespace velmora
