/*
 * Finds the emoticon codes in a text and supplies their pictures, which are read from the assets
 * on first use and then kept in IconCache.
 */
#include "chat/view/box/Faces.h"

#include "model/FaceCodes.h"
#include "runtime/Assets.h"
#include "runtime/DLogger.h"
#include "utils/IconCache.h"

namespace velmora {

const Faces& Faces::instance() {
  static const Faces faces;
  return faces;
}

std::vector<TextPictures::Code> Faces::codesIn(QStringView text) const {
  std::vector<Code> codes;
  // Codes share one length, so the place alone fixes the range.
  for (const FaceCodes::Place& place : FaceCodes::in(text)) codes.push_back({place.at, FaceCodes::LENGTH});
  return codes;
}

QImage Faces::picture(const QString& code) const {
  for (const Config::Face& face : Config::faceDict) {
    if (code != QLatin1StringView(face.code)) continue;
    QImage picture = IconCache::getIcon(face.picture);
    if (!picture.isNull()) return picture;
    picture = QImage(Assets::file(face.picture));
    DLogger::log(picture.isNull() ? "icon加载失败" : "icon加载完成");
    IconCache::addIcon(face.picture, picture);
    return picture;
  }
  // A code that is not in the dictionary gives a null picture.
  return {};
}

}  // namespace velmora
