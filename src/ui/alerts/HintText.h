#pragma once

#include <QtCore/QRegularExpression>
#include <QtCore/QString>

#include "runtime/Limits.h"

namespace velmora {

// How long a plain text stays to be noticed and read.
inline qint64 readingMs(const QString& text) {
  constexpr qint64 NOTICING_MS = 1000, A_CHARACTER_MS = 120, LONGEST_MS = 5000;
  return std::min(LONGEST_MS, NOTICING_MS + text.size() * A_CHARACTER_MS);
}

// A server marks up some of its words.
inline bool isMarkedUp(const QString& text) {
  static const QRegularExpression tag("</?(br|p|b|font)\\b[^<>]*>", QRegularExpression::CaseInsensitiveOption);
  return text.contains(tag);
}

// Somebody's name or title as a part of a hint: short, and no markup of its own.
inline QString nameForHint(QString words) {
  constexpr qsizetype LONGEST = 60;
  if (words.size() > LONGEST) words = limits::cut(words, LONGEST) + "…";
  return words.replace('<', "＜");
}

}  // namespace velmora
