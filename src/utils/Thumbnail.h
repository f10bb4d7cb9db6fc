#pragma once

#include "model/Settings.h"

namespace velmora {

// The address of a post's picture in one of its sizes, from its path on the picture site. Empty for an empty path.
inline QString postPictureOf(QString path, const QString& sizeFolder) {
  if (path.isEmpty()) return {};
  // Without the slash a path could name another host.
  if (!path.startsWith('/')) path.prepend('/');
  for (const QString size : {"/big/", "/small/", "/tiny/"})
    if (const qsizetype at = path.indexOf(size); at >= 0) path.replace(at, size.size(), sizeFolder);
  return Settings::instance().pictureSite + path;
}

inline QString thumbnailOf(const QString& path) {
  return postPictureOf(path, "/tiny/");
}

inline QString fullPictureOf(const QString& path) {
  return postPictureOf(path, "/big/");
}

}  // namespace velmora
