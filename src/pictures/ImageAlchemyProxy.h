#pragma once

#include <QtGui/QImage>
#include <functional>

namespace velmora {

// The JPEG encoder.
struct ImageAlchemyProxy {
  static QByteArray encode(const QImage& picture, int quality = 70);
  // Encodes beside the event loop and answers on it.
  static void encodeAsyn(std::function<void(const QByteArray&)> onDone, const QImage& picture, int quality = 70);
};

}  // namespace velmora
