#include "chat/view/box/Faces.h"

#include "model/Config.h"
#include "runtime/Assets.h"
#include "utils/IconCache.h"
#include "utils/ReportLog.h"

namespace velmora {

const Faces& Faces::instance() {
  static const Faces faces;
  return faces;
}

int Faces::codeAt(QStringView text) const {
  if (!text.startsWith(u'/')) return 0;
  for (const Config::Face& face : Config::faceDict)
    if (text.startsWith(QLatin1StringView(face.code))) return int(qstrlen(face.code));
  return 0;
}

QImage Faces::picture(const QString& code) const {
  for (const Config::Face& face : Config::faceDict) {
    if (code != QLatin1StringView(face.code)) continue;
    QImage picture = IconCache::getIcon(face.picture);
    if (!picture.isNull()) return picture;
    picture = QImage(Assets::file(face.picture));
    ReportLog::mtrace(picture.isNull() ? "icon加载失败" : "icon加载完成");
    IconCache::addIcon(face.picture, picture);
    return picture;
  }
  return {};
}

}  // namespace velmora
