#include "screens/BusyCover.h"

#include "runtime/BusyIndicator.h"
#include "runtime/Stage.h"
#include "ui/component/Label.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double VEIL_ALPHA = 0.5;
constexpr double WHEEL_SIZE = 64, PLATE_PADDING = 40, PLATE_CORNER = 40, CAPTION_GAP = 20;
constexpr QRgb PLATE_COLOR = 0x40352D, WHEEL_COLOR = 0xFFFFFF;

class BusyPlate : public VGroup {
 public:
  explicit BusyPlate(const QString& caption) {
    setPadding(PLATE_PADDING, PLATE_PADDING);
    setGap(CAPTION_GAP);
    setHorizontalAlign(BoxLayout::MIDDLE);
    add<BusyIndicator>(WHEEL_SIZE, WHEEL_COLOR);
    if (!caption.isEmpty()) add<Label>(styles::WhiteLabel_26, caption);
  }

 protected:
  void drawBackground(double width, double height) override {
    graphics().drawRoundGround(width, height, PLATE_CORNER, PLATE_COLOR);
  }
};

}  // namespace

BusyCover::BusyCover(const std::function<QString()>& caption) {
  name = "busyCover";
  fillParent();
  setBackgroundAlpha(0);
  appear_.start(UNSEEN_MS, [this, caption] { appear(caption ? caption() : QString()); });
}

void BusyCover::appear(const QString& caption) {
  setBackgroundAlpha(VEIL_ALPHA);
  invalidateDisplayList();
  const auto plate = add<BusyPlate>(caption);
  plate->setHorizontalCenter(0);
  // Centre the plate in the window, not in the cover. A hint that appears meanwhile is in the middle of the window,
  // too, and so hides the plate completely, not only in part.
  const double offMiddle = stage() ? fromStage({0, stage()->height() / 2}).y() - height() / 2 : 0;
  plate->setVerticalCenter(std::clamp(offMiddle, -height() / 4, height() / 4));
}

}  // namespace velmora
