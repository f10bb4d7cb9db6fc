#include "screens/PressableStripe.h"

namespace velmora {
namespace {

constexpr QRgb STRIPE_GROUND = 0xFFFFFF, STRIPE_PRESSED = 0xE0DBD7;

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

}  // namespace velmora
