#pragma once

#include <QTextLayout>

#include "text/RichText.h"
#include "text/TextBlock.h"

namespace velmora {

// A text that is broken into lines, measured and painted. Long texts are painted in pieces of some dozen lines, and
// only the visible pieces are painted. They are cached.
class ShapedText {
 public:
  ShapedText(RichText text, const TextStyle& style, const TextPictures* pictures = nullptr);

  const RichText& text() const { return text_; }
  QSizeF preferredSize(double width) const;
  int lineCount(double width) const;
  double baseline() const;
  void paint(QPainter& painter, const QRectF& area) const;
  QString linkAt(const QPointF& point, const QRectF& area) const;
  int cursorAt(const QPointF& point, const QRectF& area) const;
  QRectF rectOf(int position, const QRectF& area) const;
  std::vector<QRectF> rectsOf(int from, int to, const QRectF& area) const;

 private:
  // Lines that are shaped together.
  struct Piece {
    int start = 0;
    int length = 0;
    // How many characters were shaped to get these lines. layoutOf() shapes as many again, often more than `length`:
    // where a line ends depends on the word behind it.
    int shapedLength = 0;
    int lineCount = 0;
    bool cut = false;  // ends in an ellipsis
    double top = 0;
    double width = 0;
    double height = 0;
  };
  // The text, broken into lines for one width.
  struct Lines {
    double madeFor = 0;
    double width = 0;  // of the longest line
    double height = 0;
    int count = 0;
    bool limited = false;  // a greater width would change the lines
    std::vector<Piece> pieces;
    quint64 id = 0;

    bool serves(double otherWidth) const;
  };
  struct Place {
    QTextLine line;
    int pieceStart = 0;
    int pieceEnd = 0;
    double x = 0;  // where the line begins
  };

  const Lines& linesFor(double width) const;
  Lines breakInto(double width) const;
  int breakPiece(Lines& lines, int start, int length) const;
  void addPiece(Lines& lines, int start, int shapedLength, std::unique_ptr<QTextLayout> layout, int lineCount) const;
  int addCutLine(Lines& lines, int start) const;

  std::unique_ptr<QTextLayout> shape(int start, int length, bool cut, double wrapWidth) const;
  const QTextLayout& layoutOf(const Lines& lines, size_t piece) const;
  QList<QTextLayout::FormatRange> formats(int start, int length) const;
  double fontSizeOf(int start, int length) const;
  double lineHeight(double fontSize) const;
  double lineBaseline(double fontSize) const;

  double alignedX(const QRectF& area, double width) const;
  void paintPiece(QPainter& painter, const Lines& lines, size_t piece, const QRectF& area) const;
  void drawPictures(QPainter& painter, const Piece& piece, const QTextLine& line, double x) const;
  void drawLines(QPainter& painter, const Lines& lines, size_t piece, double scale) const;
  std::optional<Place> placeAt(const QPointF& point, const QRectF& area) const;

  const RichText text_;
  const TextStyle style_;
  const TextPictures* const pictures_;
  const QFont font_;
  double largestFont_ = 0;
  mutable std::vector<Lines> lines_;  // for the last few widths

  // The layout that was made last. It is kept, since the same piece of text is mostly painted next.
  struct Recent {
    quint64 lines = 0;
    size_t piece = 0;
    std::unique_ptr<QTextLayout> layout;
  };
  mutable Recent recent_;
};

}  // namespace velmora
