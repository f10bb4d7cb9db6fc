/*
 * Turns the rest of a countdown into one rounded-down number with its unit, and renews it every
 * second by calling startWithTimer() again with the same countdown until nothing is left.
 */
#include "chat/view/box/AutoCountDownLabel.h"

namespace velmora {
namespace {

constexpr Style REST_TEXT{.color = 0x80705F, .size = 30, .fontName = fonts::LIGHT};
constexpr Style NARROW_REST_TEXT{.color = 0x80705F, .size = 22, .fontName = fonts::LIGHT};
constexpr QRgb REST_GROUND = 0xFFF4DE;
constexpr double REST_ELLIPSE = 15;
constexpr qint64 REST_TICK_MS = 1000;

constexpr struct {
  int seconds;
  const char* name;
} REST_UNITS[] = {{3600, "时"}, {60, "分"}, {1, "秒"}};

}  // namespace

AutoCountDownLabel::AutoCountDownLabel() : label_(add<Label>(REST_TEXT)) {
  label_->hasHtmlText = true;
}

void AutoCountDownLabel::startWithTimer(const DJJCountDown& countDown) {
  const qint64 rest = countDown.rest();
  setVisible(rest > 0);
  if (rest <= 0) return tick_.stop();
  // The units run from large to small, so the first that fits is the largest: 3725 gives 3725 /
  // 3600 = 1 时, and 59 gives 59 秒. As the rest is at least 1 here, the last unit fits at the
  // latest, and `unit` can be dereferenced.
  const auto unit = std::ranges::find_if(REST_UNITS, [rest](const auto& one) { return rest >= one.seconds; });
  label_->setHtmlText(QString("剩余 <font color=\"#F54F40\">%1</font>%2").arg(rest / unit->seconds).arg(unit->name));
  invalidateDisplayList();
  tick_.start(REST_TICK_MS, [this, countDown] { startWithTimer(countDown); });
}

void AutoCountDownLabel::layoutContents(double width, double height) {
  label_->setStyle(width < MOST_WIDTH ? NARROW_REST_TEXT : REST_TEXT);
  setElementSize(*label_, getElementPreferredWidth(*label_), getElementPreferredHeight(*label_));
  setElementCenter(*label_, width, height);
}

void AutoCountDownLabel::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, REST_ELLIPSE, REST_GROUND);
}

}  // namespace velmora
