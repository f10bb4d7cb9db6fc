#pragma once

#include <QtCore/QString>

namespace velmora {

// The files that come with the app: pictures, sounds, data, templates.
namespace Assets {

// The folder that holds them; the entry point sets it once.
void setRoot(const QString& folder);
// The file of a packaged path such as "resource3_0/dpi_320/icon/back.png" or "../res/pic_fail.png"; a full path stays
// as it is.
QString file(const QString& path);
// Such a path, and neither an address nor a full path: those may lead to anybody's picture.
bool isPackaged(const QString& path);

}  // namespace Assets

}  // namespace velmora
