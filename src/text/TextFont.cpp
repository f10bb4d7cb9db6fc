/*
 * Turns a TextStyle into a QFont; color, alignment, wrapping and line limits have no effect on it.
 */
#include "text/TextFont.h"

namespace velmora {

QFont textFont(const TextStyle& style) {
  QFont font;
  font.setFamilies({"Noto Sans CJK SC", "Noto Color Emoji"});
  // Qt rejects pixel sizes of 0 or less, so a size of 0.4, which rounds to 0, becomes 1.
  font.setPixelSize(std::max(1, qRound(style.sizePx)));
  const bool medium = style.fontName.contains(QLatin1String("Medium"), Qt::CaseInsensitive);
  font.setWeight(style.bold ? QFont::Bold : medium ? QFont::Medium : QFont::Normal);
  font.setUnderline(style.underline);
  if (style.letterSpacingPx != 0) font.setLetterSpacing(QFont::AbsoluteSpacing, style.letterSpacingPx);
  font.setHintingPreference(QFont::PreferVerticalHinting);
  font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::NoSubpixelAntialias));
  return font;
}

}  // namespace velmora
