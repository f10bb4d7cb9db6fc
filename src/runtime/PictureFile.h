#pragma once

#include <QtGui/QImage>
#include <functional>

class QIODevice;

namespace velmora {

// Reads pictures that come from anywhere: the camera, the web, a stranger's message.
struct PictureFile {
  // What counts as a picture, as endings of file names. Drawings and documents do not: they may name other files.
  static constexpr const char* FORMATS[] = {"jpg", "jpeg", "png", "gif", "bmp", "webp", "tif", "tiff"};

  // The size that is wanted of a picture of this one.
  using Fit = std::function<QSize(const QSize&)>;
  // As it is, or with the pixels that a screen has use for.
  static QSize forTheScreen(const QSize& size);

  // The picture as its photographer saw it, turned upright. It is scaled down while it is read. Null for what is none,
  // is made to fill the memory, or takes too long.
  static QImage read(QIODevice* device, const Fit& fit = forTheScreen, QString* errorText = nullptr);
  // The same for one that somebody has sent: of the formats that the site, its phones and this app make, and no larger.
  static QImage readSent(const QByteArray& data, const Fit& fit = forTheScreen);
};

}  // namespace velmora
