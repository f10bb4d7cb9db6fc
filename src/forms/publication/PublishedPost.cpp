#include "forms/publication/PublishedPost.h"

#include "model/Settings.h"

namespace velmora {

QString sharePictureOf(const QString& path) {
  if (path.isEmpty()) return Settings::instance().appServer + "/mobile/static/invite/share.png";
  QString thumbnail = path.startsWith('/') ? path : '/' + path;
  for (const QString size : {"/big/", "/small/"})
    if (const qsizetype at = thumbnail.indexOf(size); at >= 0) thumbnail.replace(at, size.size(), "/tiny/");
  return Settings::instance().pictureSite + thumbnail;
}

}  // namespace velmora
