#include "forms/publication/PublishedPost.h"

#include "model/Settings.h"
#include "utils/Thumbnail.h"

namespace velmora {

QString sharePictureOf(const QString& path) {
  return path.isEmpty() ? Settings::instance().appServer + "/mobile/static/invite/share.png" : thumbnailOf(path);
}

}  // namespace velmora
