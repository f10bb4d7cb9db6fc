#pragma once

#include <QPainter>
#include <QRectF>
#include <QString>
#include <limits>
#include <memory>
#include <vector>

namespace velmora {

// How a text looks. Sizes are pixels of the design; the painter scales them.
struct TextStyle {
  enum Align { LEFT, CENTER, RIGHT };

  QString fontName;         // the design's name, such as "STHeiti-Light"; see TextFont.h
  QRgb color = 0xff000000;  // with its alpha
  double sizePx = 24;
  bool bold = false;
  bool underline = false;
  Align align = LEFT;
  double lineHeightPx = 0;  // 0: the font's own
  int maxLines = 0;         // 0: as many as there are
  bool wrap = false;        // at the width given; otherwise only where the text itself breaks
  double letterSpacingPx = 0;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

class ShapedText;
class TextPictures;

// A text measured and painted in one style. Measuring and the painted picture are kept, also for other blocks that show
// the same text in the same style, so asking again costs next to nothing. A block is cheap to make, copy and drop.
//
// What needs more lines than maxLines allows, and a line that is too wide and may not wrap, ends in an ellipsis.
class TextBlock {
 public:
  static constexpr double UNBOUNDED = std::numeric_limits<double>::infinity();

  // Shown as it stands; line feeds begin a new line.
  void setText(const QString& text);
  // The tags b, i, u, br, p, a (href) and font (color, size, face) and entities; what else looks like markup is shown
  // as it stands.
  void setHtml(const QString& html);
  void setStyle(const TextStyle& style);
  // Shows these pictures in the line where their codes stand. Places in the text count a picture as one character.
  void setPictures(const TextPictures* pictures);

  const QString& source() const { return source_; }
  const TextStyle& style() const { return style_; }
  // The characters as they are shown, without markup.
  QString plainText() const;
  QString plainText(int from, int to) const;
  int length() const;

  // Whole numbers. Wrapped text is not wider than the width given, unless a single character is.
  QSizeF preferredSize(double width = UNBOUNDED) const;
  int lineCount(double width = UNBOUNDED) const;
  // From the top of the first line to the line on which its letters stand.
  double baseline() const;

  // Begins at the top of the area and is aligned within its width. The area's height cuts nothing off.
  void paint(QPainter& painter, const QRectF& area) const;

  // The href of the link under the point, or empty. The area is the one that was painted.
  QString linkAt(const QPointF& point, const QRectF& area) const;
  // The place between two characters that is nearest to the point, and where a place lies: a rectangle without width.
  int cursorAt(const QPointF& point, const QRectF& area) const;
  QRectF rectOf(int position, const QRectF& area) const;
  // What lies between two places, a rectangle for each line.
  std::vector<QRectF> rectsOf(int from, int to, const QRectF& area) const;

 private:
  const ShapedText& shaped() const;

  QString source_;
  bool html_ = false;
  TextStyle style_;
  const TextPictures* pictures_ = nullptr;
  mutable std::shared_ptr<const ShapedText> shaped_;  // null after a change
};

}  // namespace velmora
