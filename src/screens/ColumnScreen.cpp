#include "screens/ColumnScreen.h"

#include "runtime/Scroller.h"

namespace velmora {
namespace {

constexpr double COLUMN_GAP = 24, COLUMN_BUTTON_HEIGHT = 88;

}  // namespace

ColumnScreen::ColumnScreen(const QString& title, Place place) : Screen(title, place) {
  setBackgroundColor(0xF5F2F0);
  column->setGap(COLUMN_GAP);
  column->setPaddingTop(COLUMN_GAP);
  column->setPaddingBottom(COLUMN_GAP);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(column);
}

std::shared_ptr<VGroup> ColumnScreen::addSection() {
  const auto section = column->add<VGroup>();
  section->setPercentWidth(100);
  section->setBackgroundColor(0xE5E1DE);
  section->setGap(1);
  return section;
}

std::shared_ptr<Button> ColumnScreen::addButton(const Style& style, const QString& caption,
                                                std::function<void()> tapped) {
  const auto button = addInset<Button>(style, caption);
  button->setHeight(COLUMN_BUTTON_HEIGHT);
  button->fixLabelLength = true;
  button->addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
  return button;
}

}  // namespace velmora
