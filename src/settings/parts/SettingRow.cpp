#include "settings/parts/SettingRow.h"

#include "settings/parts/SettingsStyles.h"

namespace velmora {
namespace {

constexpr QRgb STRIPE_GROUND = 0xFFFFFF, STRIPE_PRESSED = 0xE0DBD7;
constexpr double END_GAP = 16;

}  // namespace

PressableStripe::PressableStripe(double height, std::function<void()> tapped) {
  mouseChildren = false;
  setPercentWidth(100);
  setHeight(height);
  setBackgroundColor(STRIPE_GROUND);
  addEventListener(TouchEvent::DOWN, [this](EventObject&) { setBackgroundColor(STRIPE_PRESSED); });
  for (const char* type : {TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, [this](EventObject&) { setBackgroundColor(STRIPE_GROUND); });
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
}

void PressableStripe::setVisible(bool visible) {
  Group::setVisible(visible);
  setIncludeInLayout(visible);
}

SettingRow::SettingRow(const QString& caption, std::function<void()> tapped)
    : PressableStripe(HEIGHT, std::move(tapped)), end(add<HGroup>()) {
  const auto label = add<Label>(views::SettingLabelStyle, caption);
  label->setLeft(MARGIN);
  label->setVerticalCenter(0);
  end->setRight(MARGIN);
  end->setVerticalCenter(0);
  end->setGap(END_GAP);
  end->setVerticalAlign(BoxLayout::MIDDLE);
}

}  // namespace velmora
