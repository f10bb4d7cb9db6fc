/*
 * Draws a row of the side menu: icon, label and unread badge over a background that changes while
 * pressed. setData() only stores the item and marks the row as outdated; commitProperties() later
 * fills the parts, and layoutContents() places them. drawBackground() relies on that layout, since
 * it paints the rim around the badge's position.
 */
#include "shell/sidemenu/MainVerticalTabListRenderer.h"

namespace velmora {
namespace {

constexpr Style TEXT{.color = 0xEFD8CF, .size = 34, .fontName = fonts::LIGHT};
constexpr double HEIGHT = 108, MARGIN = 30, BADGE_FROM_RIGHT = 80;
constexpr double RIM = 5;
constexpr QRgb RIM_COLOR = 0x0FB3EA;

}  // namespace

MainVerticalTabListRenderer::MainVerticalTabListRenderer() : label_(add<Label>(TEXT)) {
  mouseChildren = false;
  // The label stands to the right of the icon, so it must be placed again when the icon's size
  // changes.
  icon_->addEventListener(RESIZE, Listener(bound([this](EventObject&) { invalidateDisplayList(); })));
}

void MainVerticalTabListRenderer::setData(const std::shared_ptr<Item>& data) {
  data_ = std::static_pointer_cast<MainVerticalTabVO>(data);
  invalidateProperties();
  invalidateDisplayList();
}

// Returns 0 for a row without data and for labels other than these two, whatever their msgNum is.
int MainVerticalTabListRenderer::count() const {
  return data_ && (data_->labelText == "消息" || data_->labelText == "客户") ? data_->msgNum : 0;
}

void MainVerticalTabListRenderer::commitProperties() {
  Component::commitProperties();
  if (!data_) return;
  icon_->setSource(data_->imageSource);
  label_->setText(data_->labelText);
  badge_->setMessageNumber(count());
}

void MainVerticalTabListRenderer::measure() {
  setMeasuredSize(WIDTH, HEIGHT);
}

void MainVerticalTabListRenderer::layoutContents(double width, double height) {
  const auto place = [&](Element& part, double x) {
    setElementSize(part, getElementPreferredWidth(part), getElementPreferredHeight(part));
    setElementPosition(part, x, std::round((height - part.height()) / 2));
  };
  // The icon goes first, because the label's position is computed from it. The badge is placed
  // from the right: in a row 380 wide, it starts at 300.
  place(*icon_, MARGIN);
  place(*label_, icon_->x() + icon_->width() + MARGIN);
  place(*badge_, width - BADGE_FROM_RIGHT);
}

void MainVerticalTabListRenderer::drawBackground(double width, double height) {
  graphics().drawGround(width, height, pressed() ? DOWN_COLOR : NORMAL_COLOR);
  graphics().beginFill(DOWN_COLOR);
  graphics().drawRect(0, height - 1, width, 1);
  if (count() == 0) return;
  graphics().beginFill(RIM_COLOR);
  // The rim adds 5 on each side: a badge 40 high gets a shape 50 high.
  const double high = badge_->height() + 2 * RIM;
  graphics().drawRoundRect(badge_->x() - RIM, badge_->y() - RIM, badge_->width() + 2 * RIM, high, high);
}

}  // namespace velmora
