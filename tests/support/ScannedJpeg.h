#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QtEndian>

namespace velmora {

// A grey square as a progressive JPEG whose decoder has to go over all of it so many times. Each time costs about a
// hundred bytes. Hidden, all but the first stand behind a false marker, whose length seems to reach over them.
inline QByteArray scannedJpeg(int side, int scans, bool hidden = false) {
  constexpr int RUN = 1 << 14, RUN_BITS = 15;  // blocks that one code word passes over
  const QByteArray size = [&] {
    QByteArray bytes(2, 0);
    qToBigEndian(quint16(side), bytes.data());
    return bytes;
  }();
  const qsizetype blocks = qsizetype((side + 7) / 8) * ((side + 7) / 8);
  const auto scan = [](const char* band, qsizetype bits) {
    return QByteArray::fromHex("ffda0008010100") + QByteArray::fromHex(band) + QByteArray(bits / 8 + 1, 0);
  };
  QByteArray file = QByteArray::fromHex("ffd8ffdb004300") + QByteArray(64, 1);
  for (const char* table : {"0001", "1001"})  // one code word each: no difference, and a run
    file += QByteArray::fromHex("ffc40014") + QByteArray::fromHex(table) + QByteArray(15, 0) +
            (table[0] == '0' ? '\0' : '\xE0');
  file += QByteArray::fromHex("ffc2000b08") + size + size + QByteArray::fromHex("01011100");
  if (hidden) file += QByteArray::fromHex("ffdd00040001");  // the decoder looks for a marker after each block
  file += scan("000000", blocks);
  if (hidden) file += QByteArray::fromHex("ff02ffffffdd00040000");
  for (int i = 1; i < scans; ++i) file += scan("013f00", (blocks / RUN + 1) * RUN_BITS);
  return file + QByteArray::fromHex("ffd9");
}

}  // namespace velmora
