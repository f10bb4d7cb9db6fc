#pragma once

#include <QtCore/QDir>
#include <QtGui/QPainter>

namespace velmora {

// Draws a room with a sofa below a window, and returns the name of the picture file.
inline QString photo(const QString& name, const QSize& size, QRgb wall) {
  QImage image(size, QImage::Format_RGB32);
  image.fill(QColor(wall));
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(size.width() / 100.0, size.height() / 100.0);
  painter.setPen(Qt::NoPen);
  const auto box = [&](QRectF area, QRgb color) {
    painter.setBrush(QColor(color));
    painter.drawRoundedRect(area, 2, 2);
  };
  box({0, 72, 100, 30}, 0xC7A27A);
  box({18, 12, 40, 34}, 0xFFFFFF);
  box({20, 14, 17, 30}, 0xA9D5EE);
  box({39, 14, 17, 30}, 0xA9D5EE);
  box({14, 52, 52, 20}, 0x6E8B7B);
  box({10, 60, 60, 18}, 0x7FA08E);
  box({78, 40, 3, 38}, 0x8A6D55);
  box({72, 30, 15, 12}, 0xFFE2A8);
  const QString file = QDir::temp().filePath("gallery-" + name + ".png");
  image.save(file);
  return file;
}

}  // namespace velmora
