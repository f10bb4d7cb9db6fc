/*
 * Shows a box, a tick over it and a caption, on top of the toggle button's behaviour. The tick is
 * always a child, and only its alpha tells whether the box is selected. The commit pass loads both
 * pictures from the style, and drawBackground() fades the tick.
 */
#include "ui/component/CheckBox.h"

namespace velmora {

void CheckBox::createChildren() {
  // Must come before the base call, since Button creates its icon there.
  showIcon = false;
  ToggleButtonBase::createChildren();
  addChild(backgroundImage);
  addChild(frontImage);
  frontImage->setAlpha(selected() ? 1 : 0);
}

void CheckBox::commitProperties() {
  ToggleButtonBase::commitProperties();
  if (!style()) return;
  frontImage->setSource(style()->frontImageUrl);
  backgroundImage->setSource(style()->backImageUrl);
}

void CheckBox::measure() {
  const double caption = text().isEmpty() ? 0 : getElementPreferredWidth(*_textDisplay);
  setMeasuredSize(std::max(getElementPreferredWidth(*backgroundImage), getElementPreferredWidth(*frontImage)) + caption,
                  std::max(getElementPreferredHeight(*backgroundImage), getElementPreferredHeight(*frontImage)));
}

void CheckBox::layoutContents(double width, double height) {
  if (width <= 0 || height <= 0) return;
  for (const auto& image : {backgroundImage, frontImage}) setElementSize(*image, NONE, NONE);
  const double left = getElementPreferredWidth(*backgroundImage) + 10;
  // Cuts the caption if there is less room than it needs.
  setElementSize(*_textDisplay, width < measuredWidth() ? std::max(0., width - left) : NONE, NONE);
  setElementPosition(*_textDisplay, left, (height - getElementPreferredHeight(*_textDisplay)) * 0.5);
}

void CheckBox::drawBackground(double width, double height) {
  // An invisible ground lets the whole area take touches, gaps included.
  graphics().drawGround(width, height, 0, 0);
  const auto show = [this](double alpha) { frontImage->setAlpha(alpha); };
  if (selected())
    fade_.run(0, 1, {0.3}, show);
  else if (frontImage->alpha() > 0)
    fade_.run(frontImage->alpha(), 0, {0.35}, show);
}

}  // namespace velmora
