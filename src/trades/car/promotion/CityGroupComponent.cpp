/*
 * Shows the selected cities as chips in a grid and gives their ids to the form. dataList_ and the
 * children of chips_ are kept in the same order, so that one index stands for a city and its chip.
 * addCity() and removeCity() therefore have to change both together.
 */
#include "car/promotion/CityGroupComponent.h"

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {
namespace {

constexpr int CHIPS_ACROSS = 3;
constexpr double CHIP_HEIGHT = 64, CHIP_GAP = 20, CHIP_PADDING = 20, CHIP_ROUND = 16, CHIPS_MARGIN = 30;
constexpr QRgb CHIP_GROUND = 0xFFF3DC;
constexpr Style CHIP_NAME{.color = 0x66452E, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};

class JingZhunCityComponent : public HGroup {
 public:
  explicit JingZhunCityComponent(const QString& name) {
    // The whole chip acts as one target, whether the tap hits the name or the icon.
    mouseChildren = false;
    setHeight(CHIP_HEIGHT);
    setPadding(CHIP_PADDING, 0);
    setVerticalAlign(BoxLayout::MIDDLE);
    add<Label>(CHIP_NAME, name)->setPercentWidth(100);
    add<BitmapImage>("resource3_0/car/removeCity.png");
  }

 protected:
  void drawBackground(double width, double height) override {
    graphics().drawRoundGround(width, height, CHIP_ROUND, CHIP_GROUND);
  }
};

}  // namespace

CityGroupComponent::CityGroupComponent() {
  setPercentWidth(100);
  setPadding(CHIPS_MARGIN, 0);
  auto grid = std::make_unique<TileLayout>();
  grid->columnCount = CHIPS_ACROSS;
  grid->horizontalGap = grid->verticalGap = CHIP_GAP;
  grid->justify = true;
  chips_->setLayout(std::move(grid));
  chips_->setPercentWidth(100);
}

QList<int> CityGroupComponent::ids() const {
  QList<int> ids;
  for (const DispLocal& city : dataList_) ids += city.displocal_id;
  return ids;
}

void CityGroupComponent::addCity(const DispLocal& city) {
  if (std::ranges::count(dataList_, city.displocal_name, &DispLocal::displocal_name) > 0) return;
  dataList_ += city;
  const auto chip = chips_->add<JingZhunCityComponent>(city.displocal_name);
  // The index is looked up at the tap, since it shifts when an earlier chip goes: after the first
  // of three is removed, the last has index 1, not 2. The chip is captured by reference, because a
  // shared pointer in its own listener would keep it alive.
  chip->addEventListener(TouchEvent::CLICK,
                         [this, &tapped = *chip](EventObject&) { removeCity(chips_->childIndex(&tapped)); });
  setPaddingBottom(CHIPS_MARGIN);
}

void CityGroupComponent::removeCity(int index) {
  dataList_.removeAt(index);
  chips_->removeElement(chips_->childAt(index).get());
  // The bottom margin exists only while there are chips, so an empty group takes no room for it.
  if (dataList_.isEmpty()) setPaddingBottom(0);
}

}  // namespace velmora
