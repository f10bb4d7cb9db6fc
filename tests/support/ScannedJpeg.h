#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QtEndian>

namespace velmora {

// Returns a small JPEG that takes very long to decode: the decoder goes through all `side` x `side` pixels for each of
// the `scans`. If `hidden`, a program that relies on the lengths of the JPEG's segments finds only the first scan.
inline QByteArray scannedJpeg(int side, int scans, bool hidden = false) {
  constexpr int RUN = 1 << 14, RUN_BITS = 15;  // one code word of RUN_BITS bits skips RUN blocks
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
  // Each of these Huffman tables has one code word. In the first table, it means "as bright as the block before", in
  // the second "skip the next 16,384 blocks" (RUN).
  for (const char* table : {"0001", "1001"})
    file += QByteArray::fromHex("ffc40014") + QByteArray::fromHex(table) + QByteArray(15, 0) +
            (table[0] == '0' ? '\0' : '\xE0');
  file += QByteArray::fromHex("ffc2000b08") + size + size + QByteArray::fromHex("01011100");
  // Makes the decoder look for a restart marker after each block. On the way, it skips invalid markers, such as the
  // false one below. A program that relies on the length after the false marker skips all further scans.
  if (hidden) file += QByteArray::fromHex("ffdd00040001");
  file += scan("000000", blocks);
  if (hidden) file += QByteArray::fromHex("ff02ffffffdd00040000");
  for (int i = 1; i < scans; ++i) file += scan("013f00", (blocks / RUN + 1) * RUN_BITS);
  return file + QByteArray::fromHex("ffd9");
}

}  // namespace velmora
