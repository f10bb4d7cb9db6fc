#pragma once

#include "model/Settings.h"
#include "runtime/SameServer.h"
#include "utils/WebLink.h"

namespace velmora {

// The address of a picture, from its path on the picture site. Empty for an empty path.
inline QString pictureAt(const QString& path) {
  if (path.isEmpty()) return {};
  // Without the slash a path could name another host.
  return Settings::instance().pictureSite + (path.startsWith('/') ? path : '/' + path);
}

// That of a post's picture in one of its sizes.
inline QString postPictureOf(QString path, const QString& sizeFolder) {
  if (!path.isEmpty() && !path.startsWith('/')) path.prepend('/');
  for (const QString size : {"/big/", "/small/", "/tiny/"})
    if (const qsizetype at = path.indexOf(size); at >= 0) path.replace(at, size.size(), sizeFolder);
  return pictureAt(path);
}

inline QString thumbnailOf(const QString& path) {
  return postPictureOf(path, "/tiny/");
}

inline QString fullPictureOf(const QString& path) {
  return postPictureOf(path, "/big/");
}

// The door for addresses of pictures that a customer's card names. Every client takes them from the picture site; empty
// for any other server, which would hear of the merchant, and answer for as long as it likes.
inline QString cardPicture(const QString& address) {
  const QUrl link = webLink(address);
  return isSameServer(link, QUrl(Settings::instance().pictureSite)) ? link.toString() : QString();
}

}  // namespace velmora
