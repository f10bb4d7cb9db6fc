/*
 * Checks how TextBlock measures, wraps, shortens and paints text, and how it maps points to
 * characters and links. Many tests paint a block onto a white image and compare the pixels with
 * those of another block that must look the same, or measure the painted area with ink(). This way
 * they need no stored pictures. The tests with random input use fixed seeds, so a failure comes
 * back in the next run. The last test adds pictures that stand in the line like characters,
 * supplied by Squares.
 */
#include <gtest/gtest.h>

#include <QRandomGenerator>
#include <QTextLayout>

#include "text/RichText.h"
#include "text/TextBlock.h"
#include "text/TextFont.h"

namespace velmora {

static const QString LONG_TEXT =
    "您好，请问这套房子还在出租吗？我想这个周末（星期六）过来看一看，价格是3500元/月吗？"
    "http://www.example.com/a/very/long/address.html 谢谢！";

static TextBlock block(const QString& text, const TextStyle& style) {
  TextBlock result;
  result.setText(text);
  result.setStyle(style);
  return result;
}

template <class Paint>
static QImage picture(QSize size, Paint paint) {
  QImage image(size, QImage::Format_RGB32);
  image.fill(Qt::white);
  QPainter painter(&image);
  paint(painter);
  return image;
}

// The canvas is 500 x 200 pixels. What a block paints outside it is lost, so areas whose whole ink
// is measured have to fit in.
static QImage picture(const TextBlock& text, const QRectF& area) {
  return picture({500, 200}, [&](QPainter& painter) { text.paint(painter, area); });
}

// The smallest rectangle that holds everything that is not white.
static QRect ink(const QImage& image) {
  // Starts empty and grows by one pixel at a time, so a white image gives an empty rectangle.
  // QRect::right() and bottom() are the last pixel inside, not the one after it.
  QRect result;
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x)
      if (image.pixel(x, y) != 0xffffffff) result |= QRect(x, y, 1, 1);
  return result;
}

TEST(TextBlock, measuresWholePixelsAndHoldsItsLetters) {
  for (double size : {18, 24, 26, 34, 40}) {
    TextStyle style;
    style.sizePx = size;
    const TextBlock text = block("国家复门gjpyÅ(）|", style);
    const QSizeF preferred = text.preferredSize();
    // toSize() rounds, so the two are equal just if width and height are whole numbers already.
    EXPECT_EQ(preferred, QSizeF(preferred.toSize()));
    const QRect seen = ink(picture(text, QRectF(QPointF(20, 20), preferred)));
    EXPECT_GE(seen.top(), 20) << size;
    EXPECT_LE(seen.bottom(), 20 + preferred.height()) << size;
    // Letters have some empty space at their sides, so the ink may differ from the measured width
    // by a quarter of the font size.
    EXPECT_NEAR(seen.width(), preferred.width(), size / 4) << size;
    EXPECT_LT(preferred.height(), size * 1.3) << size;
  }
  // An empty text has no width but still the height of one line. A line break at the end opens one
  // more, empty line, so "a\nb\n" has three.
  EXPECT_EQ(block("", {}).preferredSize(), QSizeF(0, block("中", {}).preferredSize().height()));
  EXPECT_EQ(block("a\nb\n", {}).lineCount(), 3);
}

TEST(TextBlock, wrapsAtTheWidth) {
  TextStyle style;
  style.wrap = true;
  const TextBlock text = block(LONG_TEXT, style);
  for (double width : {60.0, 200.5, 420.0, 5000.0}) {
    const QSizeF size = text.preferredSize(width);
    EXPECT_LE(size.width(), width);
    // Without a width, preferredSize() does not wrap, and LONG_TEXT has no line break, so its
    // height is that of one line.
    EXPECT_EQ(size.height(), text.lineCount(width) * text.preferredSize().height());
    // The preferred width may be smaller than `width`. The text must have the same number of lines at both widths.
    EXPECT_EQ(text.lineCount(size.width()), text.lineCount(width)) << width;
  }
  EXPECT_GT(text.lineCount(200), text.lineCount(420));
  // The width is 4 x 24 + 6 = 102 pixels. With characters 24 pixels wide, the four before the
  // comma would fit, but the comma would not. As it must not begin a line, the fourth character
  // moves down with it, and the second line begins at index 3.
  EXPECT_EQ(block("一二三四，五六", style).lineCount(24 * 4 + 6), 2);
  EXPECT_EQ(block("一二三四，五六", style).cursorAt({0, 40}, QRectF(0, 0, 24 * 4 + 6, 99)), 3)
      << "a line began with a comma";
}

TEST(TextBlock, keepsAnAmountInOneLine) {
  const struct {
    QString first, second;
  } cases[] = {{"两居 ", "6800元/月"}, {"两居", "610万"}, {"两居 ", "1,500.5万元"}, {"一二三四元/", "月"}};
  TextStyle style;
  style.wrap = true;
  for (const auto& c : cases) {
    const QString text = c.first + c.second;
    // The room is as wide as the text without its last character, so the text has to break
    // somewhere. For "两居 6800元/月" the second line must begin at index 3, with the whole amount. In
    // the last case no digits stand before "元/", so the break falls right before the last
    // character.
    const double room = block(text.chopped(1), {}).preferredSize().width();
    EXPECT_EQ(block(text, style).cursorAt({0, 40}, QRectF(0, 0, room, 99)), c.first.size()) << text.toStdString();
  }
}

// Long texts are broken into lines piece by piece. The result must be the same as in one go.
TEST(TextBlock, breaksLongTextsAsIfInOneGo) {
  QRandomGenerator random(3);
  const QStringList parts = {"您好，", "房子", "（周末）", "word ", "3500 ", "。", "long-compound", "\n", "😀", " "};
  TextStyle style;
  style.wrap = true;
  for (int round = 0; round < 8; ++round) {
    QString text;
    while (text.size() < 5000) text += parts[random.bounded(int(parts.size()))];
    const double width = 100 + random.bounded(600);
    // The reference layout has to use the same font as the block, or its lines would end
    // elsewhere. QTextLayout breaks lines at the line separator, so "\n" is replaced by it.
    QTextLayout whole(QString(text).replace('\n', QChar::LineSeparator), textFont(style));
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    option.setTextDirection(Qt::LeftToRight);
    whole.setTextOption(option);
    whole.beginLayout();
    for (QTextLine line = whole.createLine(); line.isValid(); line = whole.createLine()) line.setLineWidth(width);
    whole.endLayout();
    const TextBlock shown = block(text, style);
    ASSERT_EQ(shown.lineCount(width), whole.lineCount()) << width;
    const double lineHeight = block("", style).preferredSize().height();
    // Compares the start of every seventh line. The point lies at half the height of the line, so
    // that small rounding errors do not lead to the line above or below. The area is so high that
    // it cuts nothing off.
    for (int i = 0; i < whole.lineCount(); i += 7)
      ASSERT_EQ(shown.cursorAt({0, (i + 0.5) * lineHeight}, QRectF(0, 0, width, 1e6)), whole.lineAt(i).textStart());
  }
}

TEST(TextBlock, endsInAnEllipsisWhatDoesNotFit) {
  struct Case {
    QString text;
    bool wrap;
    int maxLines;
    int lines;
  };
  // The last number is the line count expected at a width of 300. With `maxLines` 0 there is no
  // limit, so the fourth case keeps its two lines, and both are too long for the width.
  const Case cases[] = {{LONG_TEXT, false, 1, 1},
                        {LONG_TEXT, true, 2, 2},
                        {"一\n二\n三", false, 2, 2},
                        {LONG_TEXT + "\n" + LONG_TEXT, false, 0, 2},
                        {QString(100'000, QChar('i')), false, 1, 1}};
  for (const Case& c : cases) {
    TextStyle style;
    style.wrap = c.wrap;
    style.maxLines = c.maxLines;
    const TextBlock text = block(c.text, style);
    const QRectF area(0, 0, 300, 100);
    EXPECT_EQ(text.lineCount(300), c.lines);
    const QImage shown = picture(text, area);
    EXPECT_LE(ink(shown).right(), 300);
    // The last line must look like its first characters with the ellipsis behind them.
    const double lineHeight = text.preferredSize(300).height() / c.lines;
    const QRectF lastLine(0, (c.lines - 1) * lineHeight, 300, lineHeight);
    // The first character of the last visible line. For "一\n二\n三" with two lines it is index 2,
    // and the line must look like "二…", since the third line is left out.
    const int begin = text.cursorAt({0, lastLine.center().y()}, area);
    bool found = false;
    // Back to the default style, so that the text to compare with is a single line that does not
    // wrap.
    style = TextStyle();
    // How many characters fit is not known here, so this tries 0 to 79 of them until the pixels of
    // the line are equal.
    for (int length = 0; length < 80 && !found; ++length)
      found = picture(block(c.text.mid(begin, length) + "\u180e…", style), lastLine).copy(lastLine.toRect()) ==
              shown.copy(lastLine.toRect());
    EXPECT_TRUE(found) << c.text.left(20).toStdString();
  }
  // In an area without width, not even the ellipsis is painted.
  EXPECT_TRUE(ink(picture(block(LONG_TEXT, {}), QRectF(0, 0, 0, 40))).isEmpty());
}

TEST(TextBlock, itsEllipsisStandsAtOneHeight) {
  const auto lastDot = [](QChar character) {
    const QImage shown = picture(block(QString(99, character), {}), QRectF(0, 0, 300, 40));
    // Cuts out the last three columns of ink, which belong to the end of the ellipsis. Columns are
    // counted from the right end, so the results can be compared although the two lines may end at
    // different places.
    const int right = ink(shown).right();
    return ink(shown.copy(right - 2, 0, 3, 40));
  };
  EXPECT_EQ(lastDot('m'), lastDot(u'中'));
}

TEST(TextBlock, showsNoPartOfANumberForTheWhole) {
  // `room` is a text whose size gives the area, and `shown` is what must appear there. A number
  // that would be cut is left out together with the space before it, but "8000-" stays, since 8000
  // is complete. The long number with nothing before it may be cut.
  const struct {
    QString text, room, shown;
  } cases[] = {{"两居 7500元/月", "两居 75…", "两居…"},        {"两居 6.5万元", "两居 6.…", "两居…"},
               {"店长 8000-9500元", "店长 80…", "店长…"},      {"店长 8000-9500元", "店长 8000-95…", "店长 8000-…"},
               {"两居 7500元/月", "两居 7500…", "两居 7500…"}, {"13800138000", "13800…", "13800…"}};
  for (const auto& c : cases) {
    const QRectF area({}, block(c.room, {}).preferredSize());
    EXPECT_EQ(picture(block(c.text, {}), area), picture(block(c.shown, {}), area)) << c.room.toStdString();
  }
}

TEST(TextBlock, alignsWithinItsArea) {
  // Four characters of 50 pixels are 200 wide, in an area from 10 to 410. So the ink begins at 10,
  // at 10 + (400 - 200) / 2 = 110, or at 410 - 200 = 210. The second line is shorter and does not
  // change these bounds.
  for (const auto& [align, left] :
       {std::pair{TextStyle::LEFT, 10}, {TextStyle::CENTER, 110}, {TextStyle::RIGHT, 210}}) {
    TextStyle style;
    style.sizePx = 50;
    style.align = align;
    const QRect seen = ink(picture(block("一一一一\n口口", style), QRectF(10, 0, 400, 200)));
    EXPECT_NEAR(seen.left(), left, 5);
    EXPECT_NEAR(seen.right(), left + 200, 5);
  }
}

TEST(TextBlock, liesOnWholePixelsAtAnyScale) {
  TextStyle style;
  style.sizePx = 30;
  const TextBlock small = block("房产 Ag", style);
  const QImage straight = picture(small, QRectF(20, 30, 300, 40));
  // 20.3 and 29.7 are rounded to 20 and 30, the place of the first picture.
  EXPECT_EQ(picture(small, QRectF(20.3, 29.7, 300, 40)), straight);
  EXPECT_EQ(picture({500, 200},
                    [&](QPainter& painter) {
                      // Here the parts are whole or not, but their sum counts: 10.4 + 10 and 10.4
                      // + 20 are rounded to 20 and 30. Rounding the area before the translation is
                      // added would not be enough.
                      painter.translate(10.4, 10.4);
                      small.paint(painter, QRectF(10, 20, 300, 40));
                    }),
            straight);

  style.sizePx = 60;
  // Twice the font size at twice the position, as a measure for the scaled pictures below. Letters
  // of size 60 need not match scaled ones of size 30 pixel by pixel, so these bounds are compared
  // with a tolerance.
  const QRect big = ink(picture(block("房产 Ag", style), QRectF(40, 60, 400, 90)));
  const QImage scaled = picture({500, 200}, [&](QPainter& painter) {
    painter.scale(2, 2);
    small.paint(painter, QRectF(20, 30, 200, 40));
  });
  QImage dense(500, 200, QImage::Format_RGB32);
  dense.fill(Qt::white);
  // With a ratio of 2, the painter scales by itself. The result must equal that of
  // painter.scale(2, 2) exactly.
  dense.setDevicePixelRatio(2);
  QPainter painter(&dense);
  small.paint(painter, QRectF(20, 30, 200, 40));
  // Painting has to be over before the image is changed and compared.
  painter.end();
  dense.setDevicePixelRatio(1);
  EXPECT_EQ(dense, scaled);
  EXPECT_NEAR(ink(scaled).left(), big.left(), 1);
  EXPECT_NEAR(ink(scaled).right(), big.right(), 2);
  EXPECT_NEAR(ink(scaled).top(), big.top(), 2);
}

TEST(TextBlock, showsWhatItWasGivenLast) {
  TextStyle style;
  TextBlock text = block("旧的", style);
  const QRectF area(0, 0, 300, 40);
  const QImage before = picture(text, area);
  // Painting a second time without a change must give the same pixels.
  EXPECT_EQ(picture(text, area), before);
  text.setText("新的");
  const QImage after = picture(text, area);
  EXPECT_NE(after, before);
  style.color = 0xffff0000;
  text.setStyle(style);
  EXPECT_NE(picture(text, area), after);
  // Going back to the first style and text must bring back the first picture, with nothing left of
  // the red colour or the other text.
  text.setStyle(TextStyle());
  text.setText("旧的");
  EXPECT_EQ(picture(text, area), before);
  // The characters are the same as before and just their looks differ. A block that kept its old
  // layout because the characters are equal would fail here.
  text.setHtml("<b>旧</b>的");
  EXPECT_NE(picture(text, area), before);
  EXPECT_EQ(text.plainText(), "旧的");
}

TEST(TextBlock, findsLinksAndPlaces) {
  TextBlock text;
  text.setHtml("<p>电话<a href='event:2,138'>138</a><br/>第二行<a href='second'>这里</a>。</p>");
  TextStyle style;
  style.align = TextStyle::RIGHT;
  text.setStyle(style);
  const QRectF area(100, 50, 400, 80);
  const QString plain = text.plainText();
  // The plain text is "电话138\n第二行这里。", so the links cover the indices 2 to 4 and 9 to 10, and the
  // line break is index 5.
  for (int i = 0; i < plain.size(); ++i) {
    if (plain[i] == '\n') continue;
    const QRectF before = text.rectOf(i, area);
    // rectOf() gives the place in front of a character, so half the distance to the next place
    // leads to the middle of the character. At the end of a line the next place is not beside it,
    // so 8 pixels are taken instead.
    const double step = i + 1 < plain.size() && plain[i + 1] != '\n' ? text.rectOf(i + 1, area).x() - before.x() : 8;
    const QString expected = i >= 2 && i < 5 ? "event:2,138" : i >= 9 && i < 11 ? "second" : "";
    EXPECT_EQ(text.linkAt(before.center() + QPointF(step / 2, 0), area), expected) << i;
    EXPECT_EQ(text.cursorAt(before.center(), area), i);
  }
  // The text is aligned to the right, so the left edge of the area is empty. The next point lies
  // above the area.
  EXPECT_EQ(text.linkAt({100, 60}, area), "");
  EXPECT_EQ(text.linkAt({490, 45}, area), "");
}

TEST(TextBlock, paintsAnyPartOfALongPaste) {
  QString lines;
  for (int i = 0; i < 60'000; ++i) lines += QString("第%1行\n").arg(i);
  TextStyle style;
  style.wrap = true;
  const TextBlock text = block(lines, style);
  // The last "\n" opens an empty line, which makes 60,001 lines.
  const double lineHeight = text.preferredSize(400).height() / 60'001;
  for (int line : {0, 999, 43'210, 59'995}) {
    // Moves the area up until the wanted line lies at the top of the image.
    const QImage shown = picture(text, QRectF(0, -line * lineHeight, 400, 1e9));
    const QString expected = lines.mid(lines.indexOf(QString("第%1行").arg(line)), 70);
    EXPECT_EQ(shown, picture(block(expected, style), QRectF(0, 0, 400, 200))) << line;
  }
}

TEST(TextBlock, wrapsAHundredThousandEmoji) {
  TextStyle style;
  style.wrap = true;
  EXPECT_GT(block(QString("😀✨").repeated(50'000), style).lineCount(600), 100);
}

TEST(TextBlock, bearsAnyTextAndWidth) {
  QRandomGenerator random(11);
  // Among the parts are half a surrogate pair, a joiner and an accent that may have nothing to
  // join, text from right to left, a null character and tags that may stay open.
  const QStringList parts = {"中",
                             "，",
                             "a",
                             "\n",
                             " ",
                             "😀",
                             QString(QChar(0xd83d)),
                             "\u200d",
                             "\u0301",
                             "שלום",
                             "\t",
                             QChar(0),
                             "wwwwwwwwwwww",
                             "\u202e",
                             "<b>",
                             "</b>",
                             "<font size='90'>",
                             "</font>"};
  for (int round = 0; round < 800; ++round) {
    QString source;
    for (int i = int(random.bounded(40)); i > 0; --i) source += parts[random.bounded(int(parts.size()))];
    TextStyle style;
    style.wrap = random.bounded(2);
    style.maxLines = int(random.bounded(4));
    style.align = TextStyle::Align(random.bounded(3));
    TextBlock text;
    text.setStyle(style);
    text.setHtml(source);
    const double width = random.bounded(300);
    const QSizeF size = text.preferredSize(width);
    const int count = text.lineCount(width);
    ASSERT_GE(count, 1);
    // A `maxLines` of 0 sets no limit, so then just a rough bound of 100 applies.
    ASSERT_LE(count, style.maxLines > 0 ? style.maxLines : 100);
    const QRectF area(10, 10, width, size.height());
    // The picture is not used: painting just has to come to an end with any text and a width down
    // to zero.
    picture(text, area);
    // The point may lie outside the area, and the position given to rectOf() below may lie behind
    // the end of the text. cursorAt() must still return a valid position, where the end of the
    // text counts as one.
    const QPointF point(random.bounded(300), random.bounded(200));
    text.linkAt(point, area);
    const int cursor = text.cursorAt(point, area);
    ASSERT_GE(cursor, 0);
    ASSERT_LE(cursor, text.plainText().size());
    text.rectOf(int(random.bounded(50)), area);
  }
}

// Shows the codes "/hh" and "/sj" as red squares.
struct Squares : TextPictures {
  std::vector<Code> codesIn(QStringView text) const override {
    std::vector<Code> codes;
    // Goes on one character after each slash. For "a/hhb/sj口/h" it finds codes at 1 and 5. The
    // last slash has just one character behind it, so mid() returns a shorter text that matches
    // neither code.
    for (qsizetype at = 0; (at = text.indexOf(u'/', at)) >= 0; ++at)
      if (const auto code = text.mid(at, 3); code == u"/hh" || code == u"/sj") codes.push_back({int(at), 3});
    return codes;
  }
  QImage picture(const QString&) const override {
    QImage red(20, 20, QImage::Format_RGB32);
    red.fill(Qt::red);
    return red;
  }
};

TEST(TextBlock, putsPicturesIntoTheLine) {
  // The block gets a pointer to this object, which is static and so outlives it.
  static const Squares squares;
  TextStyle style;
  style.sizePx = 20;
  style.wrap = true;
  TextBlock text;
  text.setStyle(style);
  text.setPictures(&squares);
  text.setHtml("a/hh<a href='x'>b/sj口</a>/h");
  // A picture counts as one character: a, picture, b, picture, 口, / and h are seven. plainText()
  // turns pictures back into their codes, and the end of its range is not included.
  EXPECT_EQ(text.length(), 7);
  EXPECT_EQ(text.plainText(), "a/hhb/sj口/h");
  EXPECT_EQ(text.plainText(1, 4), "/hhb/sj");

  const QRectF area(10, 10, 400, 40);
  const QImage seen = picture(text, area);
  const auto redAt = [&](int position) {
    // The middle between two neighbouring places is the centre of the character between them. This
    // works because the whole text fits into one line.
    const QPointF middle = (text.rectOf(position, area).center() + text.rectOf(position + 1, area).center()) / 2;
    return seen.pixelColor(middle.toPoint()) == Qt::red;
  };
  for (int i = 0; i < text.length(); ++i) EXPECT_EQ(redAt(i), i == 1 || i == 3) << i;
  // Pictures are 1.25 times as high as the font, so this one is shown 25 pixels wide.
  EXPECT_GE(text.rectOf(2, area).x() - text.rectOf(1, area).x(), 25);
  // Five pixels before place 4 lies the second picture, which is inside the link. Five pixels
  // before place 2 lies the first one, which is outside.
  EXPECT_EQ(text.linkAt(text.rectOf(4, area).center() - QPointF(5, 0), area), "x");
  EXPECT_EQ(text.linkAt(text.rectOf(2, area).center() - QPointF(5, 0), area), "");

  // Pictures wrap like characters, and never reach out of their lines.
  text.setText(QString("/hh").repeated(40));
  const QSizeF size = text.preferredSize(270);
  EXPECT_LE(size.width(), 270);
  // Ten pictures of 25 pixels take 250 of the 270 pixels, and an eleventh would need 275. So 40
  // pictures fill four lines.
  EXPECT_EQ(text.lineCount(270), 4);
  const QRect red = ink(picture(text, QRectF(QPointF(20, 20), size)));
  EXPECT_TRUE(QRect(QPoint(20, 20), size.toSize()).contains(red));
  // The first line holds the places 0 to 9, so the range from 5 to 15 spans two lines and gives
  // one rectangle for each.
  EXPECT_EQ(text.rectsOf(5, 15, QRectF(QPointF(), size)).size(), 2u);
}

}  // namespace velmora
