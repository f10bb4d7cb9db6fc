#pragma once

#include <QtCore/QString>

namespace velmora {

// Turns the design path of a packaged picture into that of the copy for a density class:
// "resource3_0/icon/back.png" becomes "resource3_0/dpi_320/icon/back.png". Paths below other folders stay as they are.
class ResourceDirectoryUtil {
 public:
  static QString getResourceDirectory(const QString& path, uint dpi) { return map(path, dpi, "resource3_0"); }

 protected:
  static QString map(const QString& path, uint dpi, const QString& root) {
    if (path.section('/', 0, 0) != root || !path.contains('/')) return path;
    return root + "/dpi_" + QString::number(dpi) + path.mid(root.size());
  }
};

// The older kit has a folder of its own.
namespace kit {

class ResourceDirectoryUtil : velmora::ResourceDirectoryUtil {
 public:
  static QString getResourceDirectory(const QString& path, uint dpi) { return map(path, dpi, "resource"); }
};

}  // namespace kit

}  // namespace velmora
