#pragma once

#include <QPainter>
#include <QRectF>
#include <QString>
#include <limits>
#include <memory>
#include <vector>

namespace velmora {

// The style of a text. Sizes are in design units; the painter scales them.
struct TextStyle {
  enum Align { LEFT, CENTER, RIGHT };

  // The font that the app's design names, such as "STHeiti-Medium". Only the word "Medium" in it has an effect, see
  // TextFont.h.
  QString fontName;
  QRgb color = 0xff000000;  // 0xAARRGGBB
  double sizePx = 24;
  bool bold = false;
  bool underline = false;
  Align align = LEFT;
  double lineHeightPx = 0;  // 0: 1.26 times the font size
  int maxLines = 0;         // 0: no limit
  bool wrap = false;        // whether lines also break at the given width, and not only at line feeds
  double letterSpacingPx = 0;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

class ShapedText;
class TextPictures;

// Measures and paints a text. The results are cached for all blocks with the same text and style, so that asking again
// takes hardly any time.
//
// A text with more lines than maxLines ends in an ellipsis, and so does a line that is too wide and may not wrap.
class TextBlock {
 public:
  static constexpr double UNBOUNDED = std::numeric_limits<double>::infinity();

  // Shows the text as it is, without reading tags. A line feed begins a new line.
  void setText(const QString& text);
  // Shows a text with HTML entities and the tags b, i, u, br, p, a (href) and font (color, size, face). The tags span,
  // textformat and textflow are ignored. Other markup is shown as text.
  void setHtml(const QString& html);
  void setStyle(const TextStyle& style);
  // Shows pictures in place of codes in the text, such as "/hh". Positions in the text count a picture as one
  // character.
  void setPictures(const TextPictures* pictures);

  const QString& source() const { return source_; }
  const TextStyle& style() const { return style_; }
  // Returns the text without markup. A picture is returned as its code, such as "/hh", see setPictures().
  QString plainText() const;
  QString plainText(int from, int to) const;
  int length() const;

  // Returns the size, rounded up as far as the given width allows. A wrapped text is not wider than this width, unless
  // a single character is.
  QSizeF preferredSize(double width = UNBOUNDED) const;
  int lineCount(double width = UNBOUNDED) const;
  // Returns the distance from the top of the first line to its baseline.
  double baseline() const;

  // Paints the text from the top of the area, aligned within its width. A text higher than the area is not cut off.
  void paint(QPainter& painter, const QRectF& area) const;

  // Returns the href of the link at this point; empty if there is none. `area` is the area that was passed to paint().
  QString linkAt(const QPointF& point, const QRectF& area) const;
  // cursorAt() returns the text position that is nearest to the point; 0 is before the first character. rectOf()
  // returns where the cursor is drawn at a text position, as a rectangle without width.
  int cursorAt(const QPointF& point, const QRectF& area) const;
  QRectF rectOf(int position, const QRectF& area) const;
  // Returns the rectangles that cover the text between two positions, one for each line.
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
