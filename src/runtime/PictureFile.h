#pragma once

#include <QtGui/QImage>
#include <functional>

class QIODevice;

namespace velmora {

// Reads pictures that come from anywhere: the camera, the web, a stranger's message.
struct PictureFile {
  // The picture formats that are accepted, as endings of file names. Vector graphics and documents are not, since they
  // may refer to other files.
  static constexpr const char* FORMATS[] = {"jpg", "jpeg", "png", "gif", "bmp", "webp", "tif", "tiff"};

  // A function that gets a picture's size, and returns the size to which the picture is scaled.
  using Fit = std::function<QSize(const QSize&)>;
  // Returns `size`, or a smaller one if a screen cannot show that many pixels.
  static QSize forTheScreen(const QSize& size);

  // Reads a picture and turns it upright. `fit` determines the size to which the picture is scaled down. Returns null
  // if the file is not a picture, would fill the memory or takes too long.
  static QImage read(QIODevice* device, const Fit& fit = forTheScreen, QString* errorText = nullptr);
  // Like read(), but for a picture that somebody has sent. Accepts only JPEG and PNG up to limits::PICTURE_BYTES, since
  // the website and the apps send nothing else.
  static QImage readSent(const QByteArray& data, const Fit& fit = forTheScreen);
};

}  // namespace velmora
