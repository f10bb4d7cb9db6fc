/*
 * Builds the upload address of a chat picture from the configured base address and the picture's
 * details, without sending anything.
 */
#include "pictures/ChatPictureUrl.h"

#include <QtCore/QUrlQuery>

#include "model/Config.h"
#include "model/ResourceDirectory.h"

namespace velmora {

QUrl chatPictureUrl(const QString& from, const QString& to, qint64 timeMs, const QString& md5, qsizetype length) {
  QUrl url(Config::IMAGE_UPLOAD_URL());
  // Replaces any query in the configured address. The file name derives from `md5`, so equal
  // checksums give equal names.
  url.setQuery(QUrlQuery{{"sid", from},
                         {"did", to},
                         {"dtp", "1"},
                         {"tm", QString::number(timeMs)},
                         {"md5", md5},
                         {"name", md5 + ResourceType::IMAGE_POSTFIX},
                         {"len", QString::number(length)}});
  return url;
}

}  // namespace velmora
