/*
 * Builds a screen around one scrolling column in the body. Subclasses and callers fill it from top
 * to bottom through the add functions, so the order of calls is the order on the screen.
 */
#include "screens/ColumnScreen.h"

namespace velmora {
namespace {

constexpr double COLUMN_GAP = 24;

}  // namespace

// The column can be made here because the base class, and with it the body, is constructed first.
ColumnScreen::ColumnScreen(const QString& title, Place place)
    : Screen(title, place), column(addScrollingColumn(*body, COLUMN_GAP)) {
  setBackgroundColor(0xF5F2F0);
  column->setPadding(0, COLUMN_GAP);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
}

std::shared_ptr<VGroup> ColumnScreen::addBlock() {
  const auto block = addColumn(*column);
  block->setBackgroundColor(0xFFFFFF);
  return block;
}

std::shared_ptr<VGroup> ColumnScreen::addSection() {
  const auto section = addColumn(*column, 1);
  section->setBackgroundColor(0xE5E1DE);
  return section;
}

std::shared_ptr<Button> ColumnScreen::addButton(const Style& style, const QString& caption,
                                                std::function<void()> tapped) {
  // Each button gets an inset group of its own.
  return addWideButton(*addInset<Group>(), style, caption, std::move(tapped));
}

}  // namespace velmora
