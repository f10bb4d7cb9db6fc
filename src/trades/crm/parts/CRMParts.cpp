#include "crm/parts/CRMParts.h"

namespace velmora {
namespace {

constexpr Style ICON_FACE{.normalBackgroundAlpha = 0};
constexpr Style BADGE_TEXT{.color = 0xFFFFFF, .size = 24, .fontName = fonts::LIGHT};
constexpr QRgb BADGE_GROUND = 0xF0A422, BOTTOM_BAR_GROUND = 0x40352D;
constexpr double BADGE_HEIGHT = 38, BADGE_PADDING = 12, BADGE_CORNER = 16, WIDEST_BADGE_TEXT = 150;
constexpr double LINE_GAP = 14, BOTTOM_BAR_GAP = 20, BOTTOM_BUTTON_HEIGHT = 76;

}  // namespace

CRMIconButton::CRMIconButton(const QString& icon, std::function<void()> tapped) : Button(ICON_FACE) {
  showIcon = true;
  setIcon(icon);
  setSize(SIZE, SIZE);
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject& tap) {
    tap.stopPropagation();
    tapped();
  });
}

CRMBadge::CRMBadge() : label_(add<Label>(BADGE_TEXT)) {
  setHeight(BADGE_HEIGHT);
  label_->setSides(BADGE_PADDING);
  label_->setVerticalCenter(-Label::INSET);
  label_->setMaxSize(WIDEST_BADGE_TEXT, BADGE_HEIGHT);
}

void CRMBadge::setText(const QString& text) {
  label_->setText(text.simplified());
  setShown(!text.isEmpty());
}

void CRMBadge::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, BADGE_CORNER, BADGE_GROUND);
}

CRMLine::CRMLine() {
  setPercentWidth(100);
  setGap(LINE_GAP);
  setVerticalAlign(BoxLayout::MIDDLE);
}

std::shared_ptr<Label> CRMLine::addRest(const Style& style) {
  const auto label = add<Label>(style);
  label->setPercentWidth(100);
  return label;
}

CRMBottomBar::CRMBottomBar() {
  fillWidth(HEIGHT);
  setBottom(0);
  setBackgroundColor(BOTTOM_BAR_GROUND);
  setPadding(BOTTOM_BAR_GAP, 0);
  setGap(BOTTOM_BAR_GAP);
  setVerticalAlign(BoxLayout::MIDDLE);
}

std::shared_ptr<Button> CRMBottomBar::addButton(const Style& style, const QString& caption,
                                                std::function<void()> tapped) {
  const auto button = add<Button>(style, caption);
  button->fillWidth(BOTTOM_BUTTON_HEIGHT);
  button->addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
  return button;
}

}  // namespace velmora
