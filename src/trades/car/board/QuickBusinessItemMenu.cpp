/*
 * Lays out a row of equally wide buttons and draws the lines between them. The number of lines
 * depends on offered_, which counts the shown buttons, so visibility has to be changed through
 * offer.
 */
#include "car/board/QuickBusinessItemMenu.h"

namespace velmora {
namespace {

constexpr QRgb MENU_LINE = 0xE5E1DE;
constexpr Style QuickItemButtonLabelStyle{.color = 0x66452E, .size = 36, .fontName = fonts::LIGHT};
constexpr Style QuickItemButtonStyle{.normalBackgroundAlpha = 0, .textStyle = &QuickItemButtonLabelStyle};

}  // namespace

QuickBusinessItemMenu::QuickBusinessItemMenu() {
  setGap(0);
}

std::shared_ptr<Button> QuickBusinessItemMenu::addEntry(const QString& label, const QString& icon,
                                                        std::function<void()> tapped) {
  const auto entry = std::make_shared<Button>(QuickItemButtonStyle, label);
  entry->showIcon = true;
  entry->setIcon(icon);
  entry->fillParent();
  entry->addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
  addElement(entry);
  // A new button counts as shown until offer hides it.
  ++offered_;
  return entry;
}

void QuickBusinessItemMenu::offer(Button& entry, bool isOffered) {
  // Without this check, repeating a call would count the same button twice.
  if (entry.visible() == isOffered) return;
  entry.setShown(isOffered);
  offered_ += isOffered ? 1 : -1;
  invalidateDisplayList();
}

void QuickBusinessItemMenu::drawBackground(double width, double height) {
  graphics().drawGround(width, 1, MENU_LINE);
  // Three shown buttons at a width of 750 get lines at 250 and 500; one or none gets no line.
  for (int i = 1; i < offered_; ++i) graphics().drawRect(width * i / offered_, 0, 1, height);
}

}  // namespace velmora
