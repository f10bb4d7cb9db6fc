/*
 * Finds the section of a text from the GB2312 code of its first character, and sorts by that code
 * too. This works without a pinyin dictionary because GB2312 orders its common characters by
 * pinyin, so each letter is one range of codes. Texts with the same first character keep their
 * given order, since the sort is stable.
 */
#include "ui/lists/ChineseSort.h"

#include "text/Gb2312.h"

namespace velmora {
namespace {

// The GB2312 code of the first common Chinese character for each letter. No pinyin begins with I, U or V.
constexpr struct {
  quint16 from;
  char letter;
} LETTERS[] = {{0xB0A1, 'A'}, {0xB0C5, 'B'}, {0xB2C1, 'C'}, {0xB4EE, 'D'}, {0xB6EA, 'E'}, {0xB7A2, 'F'},
               {0xB8C1, 'G'}, {0xB9FE, 'H'}, {0xBBF7, 'J'}, {0xBFA6, 'K'}, {0xC0AC, 'L'}, {0xC2E8, 'M'},
               {0xC4C3, 'N'}, {0xC5B6, 'O'}, {0xC5BE, 'P'}, {0xC6DA, 'Q'}, {0xC8BB, 'R'}, {0xC8F6, 'S'},
               {0xCBFA, 'T'}, {0xCDDA, 'W'}, {0xCEF4, 'X'}, {0xD1B9, 'Y'}, {0xD4D1, 'Z'}};
// The end of the range for Z. GB2312 orders the characters after it by radical, so their codes
// tell nothing about the pinyin.
constexpr quint16 LAST = 0xD7F9;
// Lies above the GB2312 codes, so keys built on it sort last.
constexpr quint16 AFTER_ALL = 0xFF00;

quint16 codeOf(const QString& text) {
  return text.isEmpty() ? 0 : gb2312Code(text.front().unicode());
}

}  // namespace

QString ChineseSort::getWordFirstLetter(const QString& text) {
  const quint16 code = codeOf(text);
  if (code < LETTERS[0].from || code > LAST) return OTHER;
  // Finds the first row that starts after the code; the row before it holds the letter. 0xB0C6
  // finds C, so the letter is B. The check above ensures that there is a row before.
  const auto next = std::upper_bound(std::begin(LETTERS), std::end(LETTERS), code,
                                     [](quint16 wanted, const auto& row) { return wanted < row.from; });
  return QChar(std::prev(next)->letter);
}

quint16 ChineseSort::sortKey(const QString& text) {
  if (const quint16 code = codeOf(text); code > 0xFF) return code;
  const char16_t first = text.isEmpty() ? u'\xff' : text.front().unicode();
  // "A" gives 0xFF00 + 0x41 = 0xFF41. The cap at 0xFF keeps the sum within 16 bits, and an empty
  // text gets the highest key, 0xFFFF.
  return quint16(AFTER_ALL + std::min<char16_t>(first, 0xFF));
}

QStringList ChineseSort::sort(QStringList texts) {
  std::stable_sort(texts.begin(), texts.end(),
                   [](const QString& a, const QString& b) { return sortKey(a) < sortKey(b); });
  return texts;
}

QStringList ChineseSort::formatArrayFromFirstLetter(const QStringList& texts) {
  QStringList sectioned;
  QString letter;
  for (const QString& text : sort(texts)) {
    if (const QString own = getWordFirstLetter(text); own != letter) sectioned += letter = own;
    sectioned += text;
  }
  return sectioned;
}

}  // namespace velmora
