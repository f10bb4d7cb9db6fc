// Measures painting thirty texts, as a list does in each frame: from cached pictures of the texts, and with plain
// QPainter calls. Also measures difficult texts, such as a very long paste or unfinished markup.
#include <benchmark/benchmark.h>

#include <QGuiApplication>

#include "text/RichText.h"
#include "text/TextBlock.h"
#include "text/TextFont.h"

namespace velmora {

// Measures what drawing and laying out text costs. Thirty short texts make one frame:
// plainTextCalls draws them with QPainter, keptPictures with blocks that keep their texts, and
// recycledRows gives the blocks other texts before each frame. The further benchmarks each handle
// one hard text per round. Google Benchmark times just the loops over its state, so fonts, images
// and the lists of texts are made before them.
struct Shown {
  QString text;
  TextStyle style;
  QPointF place;
};

static std::vector<Shown> thirtyTexts(int firstCharacter = 0) {
  constexpr QRgb GREYS[] = {0xff40352d, 0xff99928d, 0xffb2aca8};
  constexpr double SIZES[] = {24, 28, 34};
  std::vector<Shown> texts;
  for (int i = 0; i < 30; ++i) {
    QString text;
    // The length grows evenly from 4 characters in row 0 to 4 + 29 * 16 / 29 = 20 in row 29. The
    // remainder keeps each character within the 6000 from U+4E00 on, which are Chinese ones.
    for (int k = 0; k < 4 + i * 16 / 29; ++k) text += QChar(0x4e00 + (firstCharacter + i * 131 + k * 37) % 6000);
    TextStyle style;
    style.color = GREYS[i % 3];
    style.sizePx = SIZES[i / 3 % 3];
    // Rows are 42 pixels high, so the last one reaches from 20 + 29 * 42 = 1238 to 1280, the
    // bottom of the image.
    texts.push_back({text, style, QPointF(20, 20 + i * 42)});
  }
  return texts;
}

static QImage screen() {
  QImage image(720, 1280, QImage::Format_RGB32);
  image.fill(Qt::white);
  return image;
}

static void plainTextCalls(benchmark::State& state) {
  const std::vector<Shown> texts = thirtyTexts();
  std::vector<QFont> fonts;
  for (const Shown& shown : texts) fonts.push_back(textFont(shown.style));
  QImage image = screen();
  QPainter painter(&image);
  for (auto _ : state) {
    for (size_t i = 0; i < texts.size(); ++i) {
      painter.setFont(fonts[i]);
      painter.setPen(QColor::fromRgba(texts[i].style.color));
      // drawText() takes the left end of the baseline, not the top corner, hence the shift down by
      // the font size.
      painter.drawText(texts[i].place + QPointF(0, texts[i].style.sizePx), texts[i].text);
    }
  }
}
BENCHMARK(plainTextCalls)->Unit(benchmark::kMicrosecond);

static void keptPictures(benchmark::State& state) {
  std::vector<TextBlock> blocks;
  const std::vector<Shown> texts = thirtyTexts();
  for (const Shown& shown : texts) {
    blocks.emplace_back().setText(shown.text);
    blocks.back().setStyle(shown.style);
  }
  QImage image = screen();
  QPainter painter(&image);
  for (auto _ : state)
    for (size_t i = 0; i < texts.size(); ++i) blocks[i].paint(painter, QRectF(texts[i].place, QSizeF(680, 42)));
}
BENCHMARK(keptPictures)->Unit(benchmark::kMicrosecond);

// Measures a scrolling list, whose thirty rows show other texts in each frame. The argument is the number of different
// frames. The texts of two frames fit into the caches, those of 800 frames do not.
static void recycledRows(benchmark::State& state) {
  const int sets = int(state.range(0));
  std::vector<std::vector<Shown>> texts;
  // Shifts each set by 7 characters. The last of 800 sets starts at 799 * 7 = 5593, still below
  // 6000, so a row gets no text twice until the sets start again.
  for (int i = 0; i < sets; ++i) texts.push_back(thirtyTexts(i * 7));
  std::vector<TextBlock> blocks(30);
  QImage image = screen();
  QPainter painter(&image);
  size_t frame = 0;
  for (auto _ : state) {
    const std::vector<Shown>& now = texts[frame++ % texts.size()];
    for (size_t i = 0; i < now.size(); ++i) {
      blocks[i].setStyle(now[i].style);
      blocks[i].setText(now[i].text);
      for (int pass = 0; pass < 3; ++pass) benchmark::DoNotOptimize(blocks[i].preferredSize());
      blocks[i].paint(painter, QRectF(now[i].place, QSizeF(680, 42)));
    }
  }
}
BENCHMARK(recycledRows)->ArgName("sets")->Arg(2)->Arg(800)->Unit(benchmark::kMicrosecond);

static void longPaste(benchmark::State& state) {
  QString text;
  while (text.size() < 1'700'000) text += QStringLiteral("很长的文字没有尽头，一行接着一行。");
  TextStyle style;
  style.wrap = true;
  char16_t first = 0x4e00;
  for (auto _ : state) {
    text[0] = QChar(++first);  // makes it a new text, which no cache has
    TextBlock block;
    block.setStyle(style);
    block.setText(text);
    benchmark::DoNotOptimize(block.preferredSize(600));
  }
}
BENCHMARK(longPaste)->Unit(benchmark::kMillisecond);

static void manyEmoji(benchmark::State& state) {
  TextStyle style;
  style.wrap = true;
  for (auto _ : state) {
    TextBlock block;
    block.setStyle(style);
    // Each pair is three UTF-16 units, so the text has 150,000. Building it is part of the
    // measured time.
    block.setText(QString("😀✨").repeated(50'000));
    benchmark::DoNotOptimize(block.lineCount(600));
  }
}
BENCHMARK(manyEmoji)->Unit(benchmark::kMillisecond);

static void unfinishedMarkup(benchmark::State& state) {
  // The benchmark's argument is an index into these parts, so DenseRange below has to end at 6,
  // the last of them.
  static constexpr const char* PARTS[] = {"<", "<a b='<a b=\"", "<font ", "<b>x", "&", "<a href='x'>", "&#x"};
  const QString html = QString(PARTS[state.range()]).repeated(200'000);
  for (auto _ : state) benchmark::DoNotOptimize(RichText::fromHtml(html));
}
BENCHMARK(unfinishedMarkup)->DenseRange(0, 6)->Unit(benchmark::kMillisecond);

}  // namespace velmora

int main(int argc, char** argv) {
  // Has to come before the application, whose constructor picks the platform plugin. This one
  // needs no display.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QGuiApplication app(argc, argv);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
