/*
 * Builds the rows of detail screens from left to right, in the order in which their parts are
 * added. A row is passive until takeTaps() is called, which the entry and switch rows do in their
 * constructors. drawBackground() reads mouseChildren to tell the two kinds apart.
 */
#include "screens/detail/DetailRows.h"

#include "ui/component/BitmapImage.h"

namespace velmora {
namespace {

constexpr Style ROW_CAPTION{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ROW_STATE{.color = 0x99928D, .size = 30, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr double ROW_HEIGHT = 100, ROW_MARGIN = 30, ROW_GAP = 12, WIDEST_STATE = 300;
constexpr QRgb ROW_LINE = 0xE0DBD7;

}  // namespace

DetailRow::DetailRow(const QString& text) : caption(add<Label>(ROW_CAPTION, text)) {
  fillWidth(ROW_HEIGHT);
  setPadding(ROW_MARGIN, 0);
  setGap(ROW_GAP);
  setVerticalAlign(BoxLayout::MIDDLE);
  caption->setPercentWidth(100);
}

void DetailRow::takeTaps(std::function<void()> tapped) {
  // Taps on children go to the row instead. In a DetailSwitchRow, this also keeps the switch from
  // taking the tap itself.
  mouseChildren = false;
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
}

void DetailRow::drawBackground(double width, double height) {
  // Only a row that went through takeTaps() turns darker. One with a button of its own stays
  // plain.
  graphics().drawGround(width, height, pressed() && !mouseChildren ? PRESSED : PLAIN);
  // The line is at the top edge, so the first row in its parent has none. It starts at the margin
  // and runs to the right edge.
  if (parent()->childIndex(this) == 0) return;
  graphics().beginFill(ROW_LINE);
  graphics().drawRect(ROW_MARGIN, 0, width - ROW_MARGIN, 1);
}

DetailEntryRow::DetailEntryRow(const QString& caption, std::function<void()> tapped)
    : DetailRow(caption), state(add<Label>(ROW_STATE)) {
  state->setMaxSize(WIDEST_STATE, ROW_HEIGHT);
  add<BitmapImage>("resource3_0/icon/rightArrow.png");
  takeTaps(std::move(tapped));
}

DetailSwitchRow::DetailSwitchRow(const QString& caption, std::function<void(bool)> wanted) : DetailRow(caption) {
  // Passes on the opposite of the present position and leaves the switch alone, so it stays put
  // until setOn() is called.
  takeTaps([this, wanted = std::move(wanted)] { wanted(!toggle_->selected()); });
}

}  // namespace velmora
