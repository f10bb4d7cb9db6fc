#include "screens/BusyCover.h"

#include "runtime/BusyIndicator.h"

namespace velmora {
namespace {

constexpr double VEIL_ALPHA = 0.5;
constexpr double WHEEL_SIZE = 64, PLATE_SIZE = 144, PLATE_CORNER = 40;
constexpr QRgb PLATE_COLOR = 0x40352D, WHEEL_COLOR = 0xFFFFFF;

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
  const auto plate = add<Group>();
  plate->setWidth(PLATE_SIZE);
  plate->setHeight(PLATE_SIZE);
  plate->graphics().beginFill(PLATE_COLOR);
  plate->graphics().drawRoundRect(0, 0, PLATE_SIZE, PLATE_SIZE, PLATE_CORNER);
  plate->graphics().endFill();
  const auto wheel = plate->add<BusyIndicator>(WHEEL_SIZE, WHEEL_COLOR);
  for (Element* const part : std::initializer_list<Element*>{plate.get(), wheel.get()}) {
    part->setHorizontalCenter(0);
    part->setVerticalCenter(0);
  }
}

}  // namespace velmora
