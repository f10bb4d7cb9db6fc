#include "screens/BusyCover.h"

#include "runtime/BusyIndicator.h"

namespace velmora {
namespace {

constexpr double VEIL_ALPHA = 0.6;
constexpr double WHEEL_SIZE = 64;

}  // namespace

BusyCover::BusyCover() {
  name = "busyCover";
  setPercentWidth(100);
  setPercentHeight(100);
  setBackgroundAlpha(0);
  appear_.start(UNSEEN_MS, [this] { appear(); });
}

void BusyCover::appear() {
  setBackgroundAlpha(VEIL_ALPHA);
  invalidateDisplayList();
  const auto wheel = add<BusyIndicator>(WHEEL_SIZE);
  wheel->setHorizontalCenter(0);
  wheel->setVerticalCenter(0);
}

}  // namespace velmora
