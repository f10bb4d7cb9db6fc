#pragma once

#include "model/Settings.h"
#include "runtime/SameServer.h"
#include "utils/WebLink.h"

namespace velmora {

// Returns the address of a picture on the picture site; empty if the path is empty.
inline QString pictureAt(const QString& path) {
  if (path.isEmpty()) return {};
  // Without this slash, a path such as ".other.com/a.png" would lead to another host.
  return Settings::instance().pictureSite + (path.startsWith('/') ? path : '/' + path);
}

// Returns the address of a post's picture in one of its sizes: "/big/", "/small/" or "/tiny/".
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

// Returns the address of the picture in a customer's card. Returns an empty text if the picture is not on the picture
// site: a request to another server would tell that server about the merchant.
inline QString cardPicture(const QString& address) {
  const QUrl link = webLink(address);
  return isSameServer(link, QUrl(Settings::instance().pictureSite)) ? link.toString() : QString();
}

}  // namespace velmora
