#pragma once

#include <QtGui/QImage>
#include <functional>

namespace velmora {

// The JPEG encoder.
struct ImageAlchemyProxy {
  static QByteArray encode(const QImage& picture, int quality = 70);
  // Encodes in a background thread and calls onDone in the main thread.
  static void encodeAsyn(std::function<void(const QByteArray&)> onDone, const QImage& picture, int quality = 70);
};

}  // namespace velmora
