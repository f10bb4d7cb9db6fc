#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QtEndian>
#include <array>

#include "test_support/ScannedJpeg.h"

namespace velmora {

// Small picture files that cost much time or memory when they are decoded.

// Returns a PNG of one pixel with `notes` compressed text notes. Each note takes `notesSize` bytes in memory when it is
// unpacked, but only about a thousandth of that in the file.
inline QByteArray notedPng(int notes, int notesSize) {
  const auto chunk = [](const QByteArray& type, const QByteArray& data) {
    static const auto table = [] {
      std::array<quint32, 256> sums{};
      for (quint32 i = 0; i < 256; ++i) {
        sums[i] = i;
        for (int bit = 0; bit < 8; ++bit) sums[i] = sums[i] & 1 ? 0xEDB88320 ^ sums[i] >> 1 : sums[i] >> 1;
      }
      return sums;
    }();
    quint32 sum = ~0u;
    for (const char byte : type + data) sum = table[(sum ^ quint8(byte)) & 0xFF] ^ sum >> 8;
    QByteArray length(4, 0), check(4, 0);
    qToBigEndian(quint32(data.size()), length.data());
    qToBigEndian(~sum, check.data());
    return length + type + data + check;
  };
  const QByteArray packed = qCompress(QByteArray(notesSize, 'a'), 9).mid(4);
  QByteArray file = "\x89PNG\r\n\x1A\n" + chunk("IHDR", QByteArray::fromHex("00000001000000010800000000"));
  for (int i = 0; i < notes; ++i) file += chunk("zTXt", "n" + QByteArray::number(i) + QByteArray(2, 0) + packed);
  return file + chunk("IDAT", qCompress(QByteArray(2, 0)).mid(4)) + chunk("IEND", {});
}

// Returns a GIF of one pixel. Its codes continue after that pixel, each for thousands of further pixels.
inline QByteArray endlessGif(int size) {
  constexpr int CLEAR = 4, FIRST = 6, LAST = 4095;
  QByteArray codes;
  quint32 bits = 0;
  int held = 0, width = 3;
  const auto put = [&](int code) {
    bits |= quint32(code) << held;
    for (held += width; held >= 8; held -= 8, bits >>= 8) codes += char(bits);
  };
  put(CLEAR);
  put(0);
  for (int next = FIRST; next <= LAST; ++next) {  // each code stands for one pixel more than the one before
    put(next);
    if (next + 1 == 1 << width && width < 12) ++width;
  }
  while (codes.size() < size) put(LAST);
  QByteArray file = "GIF89a" + QByteArray::fromHex(
                                   "01000100800000"
                                   "000000ffffff"
                                   "2c000000000100010000"
                                   "02");
  for (qsizetype at = 0; at < codes.size(); at += 255) {
    const QByteArray block = codes.mid(at, 255);
    file += char(block.size()) + block;
  }
  return file + '\0' + ';';
}

}  // namespace velmora
