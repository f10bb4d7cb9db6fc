/*
 * Picks the picture address for sharing: a standard one under Config::APP_SERVER() replaces a
 * missing photo.
 */
#include "forms/publication/PublishedPost.h"

#include "model/Config.h"
#include "utils/Thumbnail.h"

namespace velmora {

QString sharePictureOf(const QString& path) {
  return path.isEmpty() ? Config::APP_SERVER() + "/mobile/static/invite/share.png" : thumbnailOf(path);
}

}  // namespace velmora
