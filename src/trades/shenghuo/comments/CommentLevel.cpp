/*
 * Shows a rating as a row of stars, with the last one partly coloured for a fraction. A new rating
 * is stored first, and light() then sets every star from it.
 */
#include "shenghuo/comments/CommentLevel.h"

namespace velmora {
namespace {

constexpr double STAR_SIZE = 30;
constexpr int TINT_RED = 64, TINT_GREEN = -17, TINT_BLUE = -157;  // added to the grey star to make it yellow

// Colours the columns from the left up to the fraction. A grey of (190, 190, 190) becomes (254,
// 173, 33), and transparency is kept.
QImage tinted(const QImage& grey, double fraction) {
  const auto moved = [](int channel, int by) { return std::clamp(channel + by, 0, 255); };
  QImage star = grey.convertToFormat(QImage::Format_ARGB32);
  for (int y = 0; y < star.height(); ++y)
    for (int x = 0; x < qRound(fraction * star.width()); ++x) {
      const QRgb pixel = star.pixel(x, y);
      star.setPixel(x, y,
                    qRgba(moved(qRed(pixel), TINT_RED), moved(qGreen(pixel), TINT_GREEN),
                          moved(qBlue(pixel), TINT_BLUE), qAlpha(pixel)));
    }
  return star.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

}  // namespace

CommentLevel::CommentLevel() {
  setHeight(STAR_SIZE);
  setGap(0);
  for (auto& star : stars_) {
    star = add<BitmapImage>();
    star->setSize(STAR_SIZE, STAR_SIZE);
  }
  light();
}

void CommentLevel::initLevel(double rating) {
  if (std::exchange(rating_, rating) != rating) light();
}

// Each star uses up 1 of the rating. For 3.4, three stars are yellow, the fourth is tinted over
// 0.4 of its width, and any further ones stay grey. Whole stars drop the filter that an earlier
// rating may have left.
void CommentLevel::light() {
  double lit = rating_;
  for (const auto& star : stars_) {
    star->setSource(lit >= 1 ? "resource3_0/shenghuo/startyellow.png" : "resource3_0/shenghuo/startgray.png");
    if (lit > 0 && lit < 1)
      star->setFilter([lit](const QImage& grey) { return tinted(grey, lit); });
    else
      star->setFilter(nullptr);
    lit -= 1;
  }
}

}  // namespace velmora
