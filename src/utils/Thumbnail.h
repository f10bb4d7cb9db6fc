#pragma once

#include "model/Settings.h"

namespace velmora {

// The address of a post's picture in its smallest size, from its path on the picture site. Empty for an empty path.
inline QString thumbnailOf(QString path) {
  if (path.isEmpty()) return {};
  // Without the slash a path could name another host.
  if (!path.startsWith('/')) path.prepend('/');
  for (const QString size : {"/big/", "/small/"})
    if (const qsizetype at = path.indexOf(size); at >= 0) path.replace(at, size.size(), "/tiny/");
  return Settings::instance().pictureSite + path;
}

}  // namespace velmora
