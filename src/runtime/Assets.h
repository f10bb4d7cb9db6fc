#pragma once

#include <QtCore/QString>

namespace velmora {

// The files that come with the app: pictures, a sound, the terms of use, and the pinyin of Chinese characters.
namespace Assets {

// Sets the folder that contains the files. Called once, by main().
void setRoot(const QString& folder);
// Returns the full path of a file that comes with the app, such as "resource3_0/dpi_320/icon/back.png"; a leading "../"
// is ignored. Returns an absolute path as it is.
QString file(const QString& path);
// Whether this is the path of a file that comes with the app. True for all relative paths, even for an empty one. False
// for URLs and absolute paths: their files may come from anyone.
bool isPackaged(const QString& path);

}  // namespace Assets

}  // namespace velmora
