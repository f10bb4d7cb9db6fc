#pragma once

#include <QtCore/QRegularExpression>
#include <QtCore/QString>

#include "runtime/Limits.h"

namespace velmora {

// Returns how long a user needs to notice and read a text without markup, in milliseconds.
inline qint64 readingMs(const QString& text) {
  constexpr qint64 NOTICING_MS = 1000, A_CHARACTER_MS = 120, LONGEST_MS = 5000;
  return std::min(LONGEST_MS, NOTICING_MS + text.size() * A_CHARACTER_MS);
}

// Whether the text contains one of these tags, as some texts from a server do.
inline bool isMarkedUp(const QString& text) {
  static const QRegularExpression tag("</?(br|p|b|font)\\b[^<>]*>", QRegularExpression::CaseInsensitiveOption);
  return text.contains(tag);
}

// Prepares somebody's name or a title for use in a hint: cuts it if it is long, and turns its tags into plain text.
inline QString nameForHint(QString words) {
  constexpr qsizetype LONGEST = 60;
  if (words.size() > LONGEST) words = limits::cut(words, LONGEST) + "…";
  return words.replace('<', "＜");
}

}  // namespace velmora
