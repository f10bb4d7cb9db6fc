/*
 * Breaks a rich text into lines for a given width, measures them, paints them and maps points to
 * characters and back. A question about a width goes through linesFor(), which reuses fitting
 * lines or has breakInto() shape the text piece by piece. The pieces keep numbers, not layouts:
 * layoutOf() shapes a piece again when its glyphs are needed, and recent_ holds the layout used
 * last. Painting draws a piece into a picture, which a cache shared by all texts keeps. The const
 * methods change these caches without a lock, and a reference to lines or a layout lasts only
 * until the cache behind it changes.
 */
#include "text/ShapedText.h"

#include <QCache>
#include <QRegularExpression>
#include <algorithm>
#include <cmath>

#include "text/TextFont.h"

namespace velmora {

namespace {

// How far a line reaches above and below its baseline, as a factor of the font size. Chinese characters are in the
// middle of such a line. The font's own values would make lines much too high.
constexpr double ASCENT = 1.0;
constexpr double DESCENT = 0.26;

// PICTURE_HEIGHT is the size of a picture, PICTURE_WIDTH its width with the space around it, as factors of the font
// size.
constexpr double PICTURE_HEIGHT = 1.25, PICTURE_WIDTH = 1.35;

// The most characters that are shaped at once. A line that does not wrap is cut off after as many,
// even if there is room for more.
constexpr int PIECE_CHARACTERS = 1024;
constexpr int PIECE_LINES = 64;
// Stands for an unlimited width in a layout, and is the upper limit for widths that wrap.
constexpr double WIDEST_LINE = 1e6;
constexpr double OVERHANG = 0.5;  // a line may be this much wider than its room, since callers may round widths down
// A fifth width drops the lines that were made first.
constexpr size_t KEPT_WIDTHS = 4;
// With 4 bytes for a pixel, the largest picture takes 16 MB, half of what the cache may hold.
// Larger pieces are drawn directly.
constexpr qint64 LARGEST_PICTURE_PIXELS = 4 << 20;
constexpr int KEPT_PICTURE_KILOBYTES = 32 << 10;
// Begins with an invisible character: directly after Latin letters, the font would draw the ellipsis lower.
const QString ELLIPSIS = "\u180e…";
constexpr int MOST_EMOJI = 5000;

// Names the picture of a piece. Colour and style need no field, since `lines` is an id that no
// other text or width gets, and a text's style is constant. The scale must match exactly, so
// another zoom gets its own picture.
struct PictureKey {
  quint64 lines;
  size_t piece;
  double scale;

  friend bool operator==(const PictureKey&, const PictureKey&) = default;
  friend size_t qHash(const PictureKey& key, size_t seed) { return qHashMulti(seed, key.lines, key.piece, key.scale); }
};

// Costs are counted in kilobytes. An insertion may delete other pictures, so a pointer from
// object() must not be used after it.
QCache<PictureKey, QImage>& pictures() {
  static QCache<PictureKey, QImage> cache(KEPT_PICTURE_KILOBYTES);
  return cache;
}

// Tells whether the painter just moves and enlarges evenly, so that a picture can be copied pixel
// by pixel. Rotated, sheared, mirrored and unevenly scaled painters do not pass: a scale of (2, 2)
// does, (2, 1) and (-1, -1) do not.
bool isUpright(const QTransform& transform) {
  return transform.type() <= QTransform::TxScale && transform.m11() > 0 &&
         qFuzzyCompare(transform.m11(), transform.m22());
}

// Returns where to cut off the text so that no number is split: at `cut`, or at the beginning of the number that
// reaches across `cut`, but never before `start`. "80-120" counts as two numbers.
int numberPartedAt(const QString& text, int start, int cut) {
  // A point or comma counts if it has digits on both sides: the comma in "1,200" does, the one in
  // "5, 6" does not.
  const auto isOfNumber = [&](int at) {
    const auto isDigit = [&text](int place) { return place >= 0 && place < text.size() && text[place].isDigit(); };
    return isDigit(at) || (QStringView(u".,").contains(text[at]) && isDigit(at - 1) && isDigit(at + 1));
  };
  // This test must come first, since isOfNumber() reads text[at] without checking the range. In
  // "ab 1200", a cut at 5 moves back over the digits to 3, where the space stops it.
  if (cut >= text.size() || !isOfNumber(cut)) return cut;
  while (cut > start && isOfNumber(cut - 1)) --cut;
  return cut;
}

// Shortens a line that would split an amount such as "610万" or "6800元/月": the amount goes to the next line.
void keepAmountWhole(QTextLine& line, const QString& text) {
  // Needs a unit behind the digits: a price with 元, or a single Chinese character as in "610万".
  // Bare numbers do not match.
  static const QRegularExpression amount("[0-9]+([.,][0-9]+)*(万?元(/平米|/.)?|\\p{Han})");
  constexpr int LONGEST_AMOUNT = 24;
  // Positions count from the beginning of the shaped characters, not of the whole text. Only the
  // 24 characters on either side of the line's end are searched, so a long line costs no more than
  // a short one.
  const int end = line.textStart() + line.textLength();
  const int from = std::max(line.textStart(), end - LONGEST_AMOUNT);
  auto found = amount.globalMatch(text.mid(from, end - from + LONGEST_AMOUNT));
  while (found.hasNext()) {
    const QRegularExpressionMatch match = found.next();
    const int start = from + int(match.capturedStart());
    if (start >= end) return;
    // If a line ends at 12 and an amount reaches from 10 to 14, the line is made just wide enough
    // for the characters before 10. An amount at the beginning of the line stays, or the line
    // would have nothing left.
    if (start > line.textStart() && from + match.capturedEnd() > end) return line.setLineWidth(line.cursorToX(start));
  }
}

// Returns the font for a text. If the text has more than MOST_EMOJI emoji, they are shown as empty boxes: measuring a
// message full of them could block the app for a minute.
QFont fontFor(const TextStyle& style, const QString& characters) {
  // Counts a surrogate pair once, by its first half. The ranges are rough and include symbols and
  // rare Chinese characters that are no emoji.
  const auto mayBeEmoji = [](QChar character) {
    const char16_t code = character.unicode();
    return character.isHighSurrogate() || (code >= 0x2300 && code < 0x27c0) || (code >= 0x2b00 && code < 0x2c00);
  };
  QFont font = textFont(style);
  // The size is compared first, since a text of up to MOST_EMOJI characters cannot have more emoji
  // than that and need not be counted. Without font merging, no other font is searched for missing
  // characters.
  if (characters.size() > MOST_EMOJI && std::count_if(characters.begin(), characters.end(), mayBeEmoji) > MOST_EMOJI)
    font.setStyleStrategy(QFont::StyleStrategy(font.styleStrategy() | QFont::NoFontMerging));
  return font;
}

}  // namespace

// font_ and largestFont_ are computed from text_ and style_, so these must stay declared before
// them. `pictures` may be null; otherwise it must outlive this object, which keeps the bare
// pointer.
ShapedText::ShapedText(RichText text, const TextStyle& style, const TextPictures* pictures)
    : text_(std::move(text)),
      style_(style),
      pictures_(pictures),
      font_(fontFor(style, text_.characters)),
      largestFont_(fontSizeOf(0, int(text_.characters.size()))) {}

QSizeF ShapedText::preferredSize(double width) const {
  const Lines& lines = linesFor(width);
  return {std::min(std::ceil(lines.width), std::max(lines.width, width)), std::ceil(lines.height)};
}

int ShapedText::lineCount(double width) const {
  return linesFor(width).count;
}

// Takes the first line without wrapping, so the result does not depend on the width the text is
// painted in.
double ShapedText::baseline() const {
  const Lines& lines = linesFor(TextBlock::UNBOUNDED);
  const QTextLine line = layoutOf(lines, 0).lineAt(0);
  return lineBaseline(fontSizeOf(0, line.textLength()));
}

// ---- Breaking into lines

bool ShapedText::Lines::serves(double otherWidth) const {
  // Lines whose breaks came from lack of room hold up to the width they were made for. If they
  // were made for 200 and the longest is 180 wide, they serve 179.5 to 200. Unlimited ones serve
  // anything from 179.5 up.
  if (otherWidth == madeFor) return true;
  return otherWidth >= width - OVERHANG && (!limited || otherWidth <= madeFor);
}

// The reference is valid until a call with a width that no kept lines serve: adding to lines_
// moves or erases its elements.
const ShapedText::Lines& ShapedText::linesFor(double width) const {
  for (const Lines& lines : lines_)
    if (lines.serves(width)) return lines;
  if (lines_.size() == KEPT_WIDTHS) lines_.erase(lines_.begin());
  lines_.push_back(breakInto(width));
  return lines_.back();
}

ShapedText::Lines ShapedText::breakInto(double width) const {
  // Counts for all texts together, since pictures() is shared by them. The first id is 1, so the 0
  // in an empty Recent matches no lines.
  static quint64 lastId = 0;
  Lines lines;
  lines.madeFor = width;
  lines.id = ++lastId;
  // Shape only as much as can be visible: a row may show just the beginning of a long message.
  const int linesSeen = style_.maxLines > 0 ? style_.maxLines : style_.wrap ? PIECE_CHARACTERS : 1;
  // Reckons with four characters per font size of width, plus some spare: one line of 200 at size
  // 16 gives 4 * 200 / 16 + 16 = 66 characters. An infinite width gives infinity, which the
  // comparison in the next line turns into PIECE_CHARACTERS before it could be converted to int.
  const double enough = linesSeen * (4 * width / style_.sizePx + 16);
  const int firstLength = enough < PIECE_CHARACTERS ? std::max(int(enough), 16) : PIECE_CHARACTERS;
  const int size = int(text_.characters.size());
  int length = firstLength;
  int at = 0;
  // The body runs once even for an empty text, which thus gets one empty line. baseline() and
  // rectOf() rely on there being a piece.
  do {
    const int next = breakPiece(lines, at, std::min(length, size - at));
    // For the next piece, shape only about a quarter more characters than the last one has used. A piece ends after
    // PIECE_LINES lines: if these are short, shaping many more characters would be wasted.
    length = next == at ? PIECE_CHARACTERS : std::min((next - at) * 5 / 4 + 16, firstLength);
    // If nothing was added, the same place is tried again with PIECE_CHARACTERS, for which
    // breakPiece() does not return `start`, so the loop ends. After a piece of 400 characters, the
    // next attempt takes up to 516.
    at = next;
  } while (at < size);
  return lines;
}

// Breaks a part of the text into lines, and adds the complete ones. Returns where the next line begins. That is usually
// behind the added lines, but it is:
// - `start` if the part was too short for a complete line
// - the end of the text if no more lines are wanted
int ShapedText::breakPiece(Lines& lines, int start, int length) const {
  const int size = int(text_.characters.size());
  // Keeps both halves of a surrogate pair in one piece. Shaped alone, neither half is a character.
  if (start + length < size && length > 1 && text_.characters[start + length - 1].isHighSurrogate()) --length;
  const double wrapWidth = style_.wrap ? lines.madeFor : TextBlock::UNBOUNDED;
  std::unique_ptr<QTextLayout> layout = shape(start, length, false, wrapWidth);
  const int lineCount = layout->lineCount();
  const int countBefore = lines.count;
  for (int i = 0; i < lineCount; ++i) {
    const QTextLine line = layout->lineAt(i);
    const int lineStart = start + line.textStart();
    const int lineEnd = lineStart + line.textLength();
    // The last line of a part that ends before the text does: the characters behind it might still
    // belong to this line, so its end is not known yet.
    const bool unfinished = i == lineCount - 1 && start + length < size;
    const bool tooWide = !style_.wrap && line.naturalTextWidth() > lines.madeFor + OVERHANG;
    // With maxLines 0 this is false for all lines, as the count begins at 1. So 0 means no limit.
    const bool last = countBefore + i + 1 == style_.maxLines;

    // Asks breakInto() for a longer part. The limit is one below PIECE_CHARACTERS, because a full
    // part may have lost half a surrogate pair above; asking again would then give the same part
    // forever.
    if (unfinished && i == 0 && !tooWide && length < PIECE_CHARACTERS - 1) return start;
    // A line is cut off if it is too wide, if it is the last one allowed and text follows, or if
    // it does not wrap and fills a whole part. The complete lines before it must be added first,
    // since a piece's top is the height of all lines added so far.
    if (tooWide || (last && lineEnd < size) || (unfinished && i == 0 && !style_.wrap)) {
      addPiece(lines, start, length, std::move(layout), i);
      const int next = addCutLine(lines, lineStart);
      return last ? size : next;
    }
    if ((unfinished && i > 0) || i == PIECE_LINES) {
      addPiece(lines, start, length, std::move(layout), i);
      return lineStart;
    }
    // Here the text ends with the last line allowed, or the line would have been cut off above.
    if (last) {
      addPiece(lines, start, length, std::move(layout), i + 1);
      return size;
    }
    // A line that ends at a separator would end there at any width. One that ends elsewhere before
    // the end of the text ran out of room, so more width could change it.
    const bool parted = lineEnd > lineStart && text_.characters[lineEnd - 1] == QChar::LineSeparator;
    if (lineEnd < size && !parted) lines.limited = true;
  }
  addPiece(lines, start, length, std::move(layout), lineCount);
  return start + length;
}

// Adds the first `lineCount` lines of the layout, which may have more, and takes over the layout.
// Pieces must be added in the order of the text, because the searches by position and by height
// depend on it.
void ShapedText::addPiece(Lines& lines, int start, int shapedLength, std::unique_ptr<QTextLayout> layout,
                          int lineCount) const {
  // Happens when the first line of a part is cut off: there are no complete lines before it.
  if (lineCount == 0) return;
  Piece piece;
  piece.start = start;
  piece.shapedLength = shapedLength;
  piece.lineCount = lineCount;
  piece.top = lines.height;
  for (int i = 0; i < lineCount; ++i) {
    const QTextLine line = layout->lineAt(i);
    piece.length += line.textLength();
    piece.width = std::max(piece.width, line.naturalTextWidth());
    // Must be computed as in shape(), which places the lines by the same heights. Otherwise the
    // next piece would overlap this one or leave a gap.
    piece.height += lineHeight(fontSizeOf(start + line.textStart(), line.textLength()));
  }
  lines.width = std::max(lines.width, piece.width);
  lines.height += piece.height;
  lines.count += lineCount;
  lines.pieces.push_back(piece);
  // Saves shaping the piece again if it is painted or asked about next.
  recent_ = {lines.id, lines.pieces.size() - 1, std::move(layout)};
}

// Adds a shortened line, with an ellipsis if there is room for one. Returns where the next line begins: behind the next
// line break.
int ShapedText::addCutLine(Lines& lines, int start) const {
  const qsizetype found = text_.characters.indexOf(QChar::LineSeparator, start);
  const int end = int(found < 0 ? text_.characters.size() : found);
  int length = std::min(end - start, PIECE_CHARACTERS);
  // Negative if not even the ellipsis fits. Then the line is left without one.
  const double room = lines.madeFor - QFontMetricsF(font_).horizontalAdvance(ELLIPSIS);
  const std::unique_ptr<QTextLayout> whole = shape(start, length, false, TextBlock::UNBOUNDED);
  const QTextLine line = whole->lineAt(0);
  if (line.naturalTextWidth() > room + OVERHANG) {
    // The line was shortened for lack of room, so a wider block must break the text anew. A line
    // that gets its ellipsis merely because more lines follow does not set this.
    lines.limited = true;
    // xToCursor() returns the nearest gap between characters, which may lie beyond the room. The
    // loop then steps back by whole cursor positions, so that no combined character is split.
    length = line.xToCursor(std::max(room, 0.0));
    while (length > 0 && line.cursorToX(length) > room + OVERHANG) length = whole->previousCursorPosition(length);
  }
  // Do not cut a number, unless the line begins with it: half a price would be another price.
  if (const int number = numberPartedAt(text_.characters, start, start + length); number > start)
    length = number - start;
  while (length > 0 && text_.characters[start + length - 1].isSpace()) --length;

  const bool cut = room >= 0;
  addPiece(lines, start, length, shape(start, length, cut, TextBlock::UNBOUNDED), 1);
  // addPiece() has counted the ellipsis, too. Positions in a piece are positions in the text, so
  // its two characters are taken out again. The hidden characters belong to no piece: there is a
  // gap up to the start of the next one.
  lines.pieces.back().length = length;
  lines.pieces.back().cut = cut;
  return std::min(end + 1, int(text_.characters.size()));
}

// ---- Shaping

std::unique_ptr<QTextLayout> ShapedText::shape(int start, int length, bool cut, double wrapWidth) const {
  // The same arguments must give the same lines, as layoutOf() repeats the call later and uses the
  // line numbers found the first time.
  QString characters = text_.characters.mid(start, length);
  if (cut) characters += ELLIPSIS;
  auto layout = std::make_unique<QTextLayout>(characters, font_);
  const bool wraps = std::isfinite(wrapWidth);
  QTextOption option;
  // An infinite width means no wrapping: lines then end just at separators.
  option.setWrapMode(wraps ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::ManualWrap);
  // Lines begin at x = 0 on the left in any script. alignedX() does the alignment later.
  option.setTextDirection(Qt::LeftToRight);
  layout->setTextOption(option);
  layout->setFormats(formats(start, length));
  // Keeps the shaped glyphs after endLayout(), for the measuring and drawing that follow.
  layout->setCacheEnabled(true);
  layout->beginLayout();
  double top = 0;
  for (QTextLine line = layout->createLine(); line.isValid(); line = layout->createLine()) {
    line.setLineWidth(wraps ? std::clamp(wrapWidth, 1.0, WIDEST_LINE) : WIDEST_LINE);
    // May shorten the line, so it must come before its length is used for the height below and
    // before the next line is created.
    if (wraps) keepAmountWhole(line, characters);
    line.setPosition({0, top});
    top += lineHeight(fontSizeOf(start + line.textStart(), line.textLength()));
  }
  layout->endLayout();
  return layout;
}

// The reference is valid until recent_ is replaced or emptied: by a call for another piece, by
// addPiece(), or by paintPiece() once it has made a picture.
const QTextLayout& ShapedText::layoutOf(const Lines& lines, size_t index) const {
  if (!recent_.layout || recent_.lines != lines.id || recent_.piece != index) {
    const Piece& piece = lines.pieces[index];
    // A cut line was shaped without wrapping and has to be shaped so again, or its ellipsis could
    // move to a second line.
    const bool wraps = style_.wrap && !piece.cut;
    recent_ = {lines.id, index,
               shape(piece.start, piece.shapedLength, piece.cut, wraps ? lines.madeFor : TextBlock::UNBOUNDED)};
  }
  return *recent_.layout;
}

// Finds the first run that ends behind `position`, by binary search, as runs are in order and do
// not overlap. It may also begin behind it: with runs from 2 to 5 and 8 to 10, position 4 gives
// the first and 5 the second. Callers therefore check where the run starts.
static auto firstRunBehind(const std::vector<TextRun>& runs, int position) {
  return std::partition_point(runs.begin(), runs.end(),
                              [&](const TextRun& run) { return run.start + run.length <= position; });
}

// Places of the result count from `start`. An ellipsis lies behind `length`, so it keeps the look
// of the whole text.
QList<QTextLayout::FormatRange> ShapedText::formats(int start, int length) const {
  QList<QTextLayout::FormatRange> result;
  for (auto run = firstRunBehind(text_.runs, start); run != text_.runs.end() && run->start < start + length; ++run) {
    TextStyle style = style_;
    if (run->sizePx > 0) style.sizePx = run->sizePx;
    if (!run->face.isEmpty()) style.fontName = run->face;
    style.bold |= run->bold;
    style.underline |= run->underline;
    QFont font = textFont(style);
    // Keeps the protection of fontFor() against too many emoji, which the font of a run would
    // otherwise lose.
    font.setStyleStrategy(font_.styleStrategy());
    font.setItalic(run->italic);
    QTextLayout::FormatRange range;
    // Clips the run to the piece: for a piece from 100, a run from 90 to 110 becomes 0 with length
    // 10.
    range.start = std::max(run->start - start, 0);
    range.length = std::min(run->start + run->length - start, length) - range.start;
    if (run->picture >= 0) {
      font.setUnderline(false);
      // Widens the character below a picture to PICTURE_WIDTH, taking it to be as wide as its font
      // size. At size 16 the place is round(21.6) = 22 wide, so 6 is added.
      font.setLetterSpacing(QFont::AbsoluteSpacing, std::round(PICTURE_WIDTH * style.sizePx) - font.pixelSize());
    }
    range.format.setFont(font);
    if (run->picture >= 0)
      range.format.setForeground(QColor(Qt::transparent));
    else if (run->color)
      range.format.setForeground(QColor::fromRgb(*run->color));
    result.append(range);
  }
  return result;
}

// Returns the largest size in a range. Runs smaller than the default do not make a line lower.
double ShapedText::fontSizeOf(int start, int length) const {
  double size = style_.sizePx;
  for (auto run = firstRunBehind(text_.runs, start); run != text_.runs.end() && run->start < start + length; ++run)
    size = std::max(size, run->sizePx);
  return size;
}

// A line height set in the style also holds for fonts that need more, except for lines with larger
// runs. With size 14 and height 20, a normal line is 20 high, and one with a run of 24 is
// ceil(30.24) = 31.
double ShapedText::lineHeight(double fontSize) const {
  const double own = std::ceil((ASCENT + DESCENT) * fontSize);
  if (style_.lineHeightPx <= 0) return own;
  return fontSize > style_.sizePx ? std::max(own, style_.lineHeightPx) : style_.lineHeightPx;
}

// Spreads the spare height evenly above and below: size 20 in a line of 30 gives (30 - 25.2) / 2 +
// 20 = 22.4.
double ShapedText::lineBaseline(double fontSize) const {
  return (lineHeight(fontSize) - (ASCENT + DESCENT) * fontSize) / 2 + ASCENT * fontSize;
}

// ---- Painting

double ShapedText::alignedX(const QRectF& area, double width) const {
  // The left edge is returned without using the width, since 0 times an infinite width would not
  // be a number.
  const double share = style_.align == TextStyle::CENTER ? 0.5 : style_.align == TextStyle::RIGHT ? 1 : 0;
  return share == 0 ? area.left() : area.left() + share * (area.width() - width);
}

void ShapedText::paint(QPainter& painter, const QRectF& area) const {
  if (text_.characters.isEmpty()) return;
  const Lines& lines = linesFor(area.width());
  if (lines.pieces.size() == 1) return paintPiece(painter, lines, 0, area);

  const QPaintDevice* device = painter.device();
  const double ratio = device->devicePixelRatio();
  // The device's pixels, mapped back to the painter's coordinates, in which the pieces are placed.
  QRectF seen =
      painter.deviceTransform().inverted().mapRect(QRectF(0, 0, device->width() * ratio, device->height() * ratio));
  if (painter.hasClipping()) seen &= painter.clipBoundingRect();
  for (size_t i = 0; i < lines.pieces.size(); ++i) {
    const double top = area.top() + lines.pieces[i].top;
    // Pieces are ordered from top to bottom, so none behind this one can be visible. The largest
    // font size is allowed for letters that reach out of their lines.
    if (top - largestFont_ > seen.bottom()) break;
    if (top + lines.pieces[i].height + largestFont_ > seen.top()) paintPiece(painter, lines, i, area);
  }
}

// Paints a piece, usually from a cached picture. The picture is placed on whole pixels at any scale, unless the painter
// is rotated.
void ShapedText::paintPiece(QPainter& painter, const Lines& lines, size_t index, const QRectF& area) const {
  const Piece& piece = lines.pieces[index];
  const QPointF corner(alignedX(area, piece.width), area.top() + piece.top);
  const QTransform device = painter.deviceTransform();
  const bool upright = isUpright(device);
  // For a rotated painter, this is the factor by which lengths grow on average: turned by any
  // angle and enlarged twice, the determinant is 4 and the scale 2.
  const double scale = upright ? device.m11() : std::sqrt(std::abs(device.determinant()));
  if (!(scale > 0) || !std::isfinite(scale)) return;

  // Leave room for accents and slanted letters, which reach out of their line.
  const int margin = int(std::ceil(largestFont_ * scale / 4));
  const double width = std::ceil(piece.width * scale) + 2 * margin;
  const double height = std::ceil(piece.height * scale) + 2 * margin;
  // The piece is drawn afresh each time, which is slower but needs no huge picture.
  if (width * height > LARGEST_PICTURE_PIXELS) {
    painter.save();
    painter.translate(corner);
    drawLines(painter, lines, index, scale);
    painter.restore();
    return;
  }

  const PictureKey key{lines.id, index, scale};
  const QImage* kept = pictures().object(key);
  // The copy shares its pixels with the cached picture and stays valid if the cache deletes its
  // own.
  QImage picture = kept ? *kept : QImage();
  if (!kept) {
    picture = QImage(int(width), int(height), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter inner(&picture);
    inner.translate(margin, margin);
    inner.scale(scale, scale);
    drawLines(inner, lines, index, scale);
    inner.end();
    // From now on the picture replaces the layout, so its memory can go. References from
    // layoutOf() end here.
    recent_ = {};
    // The cache owns the new image and may delete it at once. The added 1 gives small pictures a
    // cost, too: 100 x 40 pixels are 16000 bytes and cost 16.
    pictures().insert(key, new QImage(picture), int(picture.sizeInBytes() >> 10) + 1);
  }

  if (!upright) {
    const QSizeF size = QSizeF(picture.size()) / scale;
    const bool smooth = painter.testRenderHint(QPainter::SmoothPixmapTransform);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(QRectF(corner - QPointF(margin, margin) / scale, size), picture);
    painter.setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    return;
  }
  // Rounds the corner in device pixels and then steps back by the margin, which is whole as well,
  // so the pixels of the picture meet those of the device.
  const QPointF pixel = device.map(corner);
  const QPointF place(std::round(pixel.x()) - margin, std::round(pixel.y()) - margin);
  // drawImage() adds the translation, so it is subtracted first. With dx 10.4, margin 4 and a
  // corner at 5, the corner maps to 15.4, the place is 11, and the image is drawn at 0.6.
  if (device.type() <= QTransform::TxTranslate) {
    painter.drawImage(place - QPointF(device.dx(), device.dy()), picture);
    return;
  }
  const QTransform world = painter.worldTransform();
  // Cancels the whole transform including the device's own part, so that `place` counts in device
  // pixels and the picture is not scaled a second time.
  painter.setWorldTransform(device.inverted() * world);
  painter.drawImage(place, picture);
  painter.setWorldTransform(world);
}

// Draws the lines of a piece. They begin on whole pixels, as do their baselines, so that equal letters look the same.
void ShapedText::drawLines(QPainter& painter, const Lines& lines, size_t index, double scale) const {
  const Piece& piece = lines.pieces[index];
  const QTextLayout& layout = layoutOf(lines, index);
  // Rounds to whole device pixels: at scale 1.5, 10.2 becomes 15 / 1.5 = 10. This works if the
  // painter's origin is on a whole pixel, as it is in the pictures of paintPiece().
  const auto whole = [&](double value) { return std::round(value * scale) / scale; };
  painter.setPen(QColor::fromRgba(style_.color));
  for (int i = 0; i < piece.lineCount; ++i) {
    const QTextLine line = layout.lineAt(i);
    const double fontSize = fontSizeOf(piece.start + line.textStart(), line.textLength());
    // Aligns the line within its piece. paintPiece() has aligned the piece within the area, and
    // both shifts together give the same place as aligning the line directly.
    const double x = alignedX(QRectF(0, 0, piece.width, 0), line.naturalTextWidth());
    const double baseline = whole(line.y() + lineBaseline(fontSize));
    // draw() adds the line's own y and the ascent of its font. Both are subtracted, so that the
    // baseline lands where lineBaseline() wants it.
    line.draw(&painter, QPointF(whole(x), baseline - line.ascent() - line.y()));
    if (pictures_) drawPictures(painter, piece, line, whole(x));
  }
}

// Draws each picture over the character that keeps its place, in the middle of the line's height.
void ShapedText::drawPictures(QPainter& painter, const Piece& piece, const QTextLine& line, double x) const {
  // The end of the piece limits the range, so that no picture whose character was cut off is drawn
  // over the ellipsis.
  const int start = piece.start + line.textStart(),
            end = std::min(start + line.textLength(), piece.start + piece.length);
  const double high = lineHeight(fontSizeOf(start, line.textLength()));
  for (auto run = firstRunBehind(text_.runs, start); run != text_.runs.end() && run->start < end; ++run) {
    if (run->picture < 0) continue;
    const QImage picture = pictures_->picture(text_.pictures[size_t(run->picture)]);
    if (picture.isNull()) continue;
    const double size = std::round(PICTURE_HEIGHT * (run->sizePx > 0 ? run->sizePx : style_.sizePx));
    // Centres the picture between the edges of its character: for edges 40 and 62 and a size of
    // 20, it begins at 41.
    const double left = line.cursorToX(run->start - piece.start), right = line.cursorToX(run->start + 1 - piece.start);
    const QRectF place(x + std::round((left + right - size) / 2), std::round(line.y() + (high - size) / 2), size, size);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(place, picture);
  }
}

// ---- Places in the text

std::optional<ShapedText::Place> ShapedText::placeAt(const QPointF& point, const QRectF& area) const {
  const Lines& lines = linesFor(area.width());
  const double y = point.y() - area.top();
  const auto behind = std::partition_point(lines.pieces.begin(), lines.pieces.end(),
                                           [&](const Piece& piece) { return piece.top + piece.height <= y; });
  if (y < 0 || behind == lines.pieces.end()) return std::nullopt;
  const QTextLayout& layout = layoutOf(lines, size_t(behind - lines.pieces.begin()));
  int i = behind->lineCount - 1;
  while (i > 0 && layout.lineAt(i).y() > y - behind->top) --i;
  const QTextLine line = layout.lineAt(i);
  return Place{line, behind->start, behind->start + behind->length, alignedX(area, line.naturalTextWidth())};
}

QString ShapedText::linkAt(const QPointF& point, const QRectF& area) const {
  if (text_.links.empty()) return {};
  const std::optional<Place> place = placeAt(point, area);
  if (!place) return {};
  const double x = point.x() - place->x;
  if (x < 0 || x >= place->line.naturalTextWidth()) return {};
  // Takes the character under the point, not the nearest gap, or the right half of a link's last
  // character would miss the link.
  const int position = place->pieceStart + place->line.xToCursor(x, QTextLine::CursorOnCharacter);
  const auto run = firstRunBehind(text_.runs, position);
  // pieceEnd excludes the ellipsis, and the check of run->start excludes a link that begins
  // further on.
  const bool linked = position < place->pieceEnd && run != text_.runs.end() && run->start <= position && run->link >= 0;
  return linked ? text_.links[size_t(run->link)] : QString();
}

// Above the text the result is its beginning, below it the end, including characters that are not
// shown. On an ellipsis it is the end of the visible characters in front of it.
int ShapedText::cursorAt(const QPointF& point, const QRectF& area) const {
  if (point.y() < area.top()) return 0;
  const std::optional<Place> place = placeAt(point, area);
  if (!place) return int(text_.characters.size());
  return std::min(place->pieceStart + place->line.xToCursor(point.x() - place->x), place->pieceEnd);
}

QRectF ShapedText::rectOf(int position, const QRectF& area) const {
  const Lines& lines = linesFor(area.width());
  auto piece = std::partition_point(lines.pieces.begin(), lines.pieces.end(),
                                    [&](const Piece& piece) { return piece.start + piece.length < position; });
  // Positions behind the last visible character are shown in the last piece.
  if (piece == lines.pieces.end()) --piece;
  const QTextLayout& layout = layoutOf(lines, size_t(piece - lines.pieces.begin()));
  // A hidden position has no place of its own. If a piece ends at 30 and the next begins at 80,
  // position 50 goes to the beginning of the next.
  const int inPiece = std::clamp(position - piece->start, 0, piece->length);
  int i = piece->lineCount - 1;
  while (i > 0 && layout.lineAt(i).textStart() > inPiece) --i;
  const QTextLine line = layout.lineAt(i);
  const double height = lineHeight(fontSizeOf(piece->start + line.textStart(), line.textLength()));
  return {alignedX(area, line.naturalTextWidth()) + line.cursorToX(inPiece), area.top() + piece->top + line.y(), 0,
          height};
}

// Returns one rectangle for each line that the range touches, as for a selection. Pieces outside
// the range are skipped before they would have to be shaped.
std::vector<QRectF> ShapedText::rectsOf(int from, int to, const QRectF& area) const {
  std::vector<QRectF> rects;
  const Lines& lines = linesFor(area.width());
  for (size_t i = 0; i < lines.pieces.size(); ++i) {
    const Piece& piece = lines.pieces[i];
    if (piece.start + piece.length <= from || piece.start >= to) continue;
    const QTextLayout& layout = layoutOf(lines, i);
    for (int at = 0; at < piece.lineCount; ++at) {
      const QTextLine line = layout.lineAt(at);
      const int start = piece.start + line.textStart(), end = start + line.textLength();
      if (end <= from || start >= to) continue;
      const double left = line.cursorToX(std::max(from, start) - piece.start);
      // The natural width leaves out spaces at the end of a line, so they are not marked. If the
      // range covers nothing else in the line, the width is 0.
      const double right = std::min(double(line.cursorToX(std::min(to, end) - piece.start)), line.naturalTextWidth());
      rects.emplace_back(alignedX(area, line.naturalTextWidth()) + left, area.top() + piece.top + line.y(),
                         std::max(0.0, right - left), lineHeight(fontSizeOf(start, line.textLength())));
    }
  }
  return rects;
}

}  // namespace velmora
