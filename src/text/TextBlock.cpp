/*
 * Keeps a text with its style and shapes it when something is first asked about it. Setters merely
 * store a changed value and drop shaped_; the other methods go through shaped(), which takes the
 * result from a cache or makes it. Blocks with equal text, style and pictures thus share one
 * ShapedText.
 */
#include "text/TextBlock.h"

#include <QCache>

#include "text/ShapedText.h"

namespace velmora {

namespace {

// The key of the cache of recent texts, which saves shaping and painting a list row again when it comes back into view.
struct TextKey {
  QString source;
  bool html;
  TextStyle style;
  const TextPictures* pictures;

  friend bool operator==(const TextKey&, const TextKey&) = default;
  // Leaves out fields such as `pictures`. Keys that differ just there share a hash, and the
  // comparison above tells them apart.
  friend size_t qHash(const TextKey& key, size_t seed) {
    return qHashMulti(seed, key.source, key.html, key.style.fontName, key.style.color, key.style.sizePx, key.style.bold,
                      key.style.wrap, key.style.maxLines);
  }
};

using TextCache = QCache<TextKey, std::shared_ptr<const ShapedText>>;

constexpr int KEPT_CHARACTERS = 4 << 20;
// Limits the number of short texts: at most 4194 fit into the cache, even if they are empty.
constexpr int COST_OF_A_TEXT = 1000;  // the memory of a cached text besides its characters, as a number of characters

TextCache& textCache() {
  static TextCache cache(KEPT_CHARACTERS);
  // Empty the cache when the application is destroyed, since its fonts are destroyed, too.
  static const bool emptied = (qAddPostRoutine([] { textCache().clear(); }), true);
  Q_UNUSED(emptied);
  return cache;
}

}  // namespace

void TextBlock::setText(const QString& text) {
  if (!html_ && text == source_) return;
  source_ = text;
  html_ = false;
  shaped_.reset();
}

void TextBlock::setHtml(const QString& html) {
  if (html_ && html == source_) return;
  source_ = html;
  html_ = true;
  shaped_.reset();
}

void TextBlock::setPictures(const TextPictures* pictures) {
  if (pictures == pictures_) return;
  pictures_ = pictures;
  shaped_.reset();
}

void TextBlock::setStyle(const TextStyle& style) {
  if (style == style_) return;
  style_ = style;
  shaped_.reset();
}

const ShapedText& TextBlock::shaped() const {
  if (shaped_) return *shaped_;
  const TextKey key{source_, html_, style_, pictures_};
  // Copies the shared pointer, so the text lives on here when the cache drops its own.
  if (const auto* kept = textCache().object(key)) return *(shaped_ = *kept);
  RichText text = html_ ? RichText::fromHtml(source_) : RichText::fromPlain(source_);
  // Must come before shaping, since it changes the characters and thereby all positions.
  if (pictures_) text.takePictures(*pictures_);
  shaped_ = std::make_shared<const ShapedText>(std::move(text), style_, pictures_);
  // A source of 10 characters costs 1010. The cap lies just above the capacity: the cache refuses
  // such a text, and this block alone keeps it.
  const qsizetype cost = std::min<qsizetype>(source_.size() + COST_OF_A_TEXT, KEPT_CHARACTERS + 1);
  textCache().insert(key, new std::shared_ptr<const ShapedText>(shaped_), cost);
  return *shaped_;
}

QString TextBlock::plainText() const {
  return plainText(0, length());
}

QString TextBlock::plainText(int from, int to) const {
  return shaped().text().plainText(from, to);
}

// Counts characters as shown, not those of the source: tags do not count, and a picture counts as
// one. Characters hidden by maxLines are included.
int TextBlock::length() const {
  return int(shaped().text().characters.size());
}

QSizeF TextBlock::preferredSize(double width) const {
  return shaped().preferredSize(width);
}

int TextBlock::lineCount(double width) const {
  return shaped().lineCount(width);
}

double TextBlock::baseline() const {
  return shaped().baseline();
}

void TextBlock::paint(QPainter& painter, const QRectF& area) const {
  shaped().paint(painter, area);
}

QString TextBlock::linkAt(const QPointF& point, const QRectF& area) const {
  return shaped().linkAt(point, area);
}

int TextBlock::cursorAt(const QPointF& point, const QRectF& area) const {
  return shaped().cursorAt(point, area);
}

QRectF TextBlock::rectOf(int position, const QRectF& area) const {
  return shaped().rectOf(position, area);
}

std::vector<QRectF> TextBlock::rectsOf(int from, int to, const QRectF& area) const {
  return shaped().rectsOf(from, to, area);
}

}  // namespace velmora
