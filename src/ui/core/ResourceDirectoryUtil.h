#pragma once

#include <QtCore/QString>

namespace velmora {

// Returns the path of the copy of a picture for a screen density: "resource3_0/icon/back.png" becomes
// "resource3_0/dpi_320/icon/back.png". Paths in other folders stay as they are.
class ResourceDirectoryUtil {
 public:
  static QString getResourceDirectory(const QString& path, uint dpi) { return map(path, dpi, "resource3_0"); }

 protected:
  static QString map(const QString& path, uint dpi, const QString& root) {
    if (path.section('/', 0, 0) != root || !path.contains('/')) return path;
    return root + "/dpi_" + QString::number(dpi) + path.mid(root.size());
  }
};

// For pictures of the older kit: "resource/icon/back.png" becomes "resource/dpi_320/icon/back.png".
namespace kit {

class ResourceDirectoryUtil : velmora::ResourceDirectoryUtil {
 public:
  static QString getResourceDirectory(const QString& path, uint dpi) { return map(path, dpi, "resource"); }
};

}  // namespace kit

}  // namespace velmora
