/*
 * Draws the history of a post as a vertical time line below the car's name. The screen shortens
 * the list if needed and then adds one row per entry. Each row draws its own piece of the line,
 * and the pieces of neighbouring rows meet to form one continuous bar.
 */
#include "car/sourcing/detail/CollectCarHistoryView.h"

#include "runtime/Limits.h"
#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double ENTRY_HEIGHT = 120, HISTORY_MARGIN = 30, MARKER_RADIUS = 35, MARKER_BAR = 6, ENTRY_GAP = 24;
constexpr QRgb MARKER_COLOR = 0xCDC6C0;
constexpr Style HISTORY_TITLE{
    .color = 0x40352D, .size = 32, .fontName = fonts::MEDIUM, .wordWrap = true, .maxLines = 3};
constexpr Style ENTRY_STATE{.color = 0x40352D, .size = 24, .fontName = fonts::LIGHT, .textfieldautosize = "center"};
constexpr Style ENTRY_PRICE{.color = 0xFF5A00, .size = 34, .fontName = fonts::MEDIUM};

// One entry: the event on a disc, with bars to the entries above and below, then the date, the source and the price.
class CollectCarHistoryGroup : public HGroup {
 public:
  CollectCarHistoryGroup(const CarHistory::Entry& entry, bool isFirst, bool isLast)
      : isFirst_(isFirst), isLast_(isLast) {
    fillWidth(ENTRY_HEIGHT);
    setGap(ENTRY_GAP);
    setVerticalAlign(BoxLayout::MIDDLE);
    // The label is as wide as the disc that drawBackground() puts at the left edge, 2 * 35 = 70,
    // so the centred text sits in the middle of the disc.
    add<Label>(ENTRY_STATE, entry.state)->setWidth(2 * MARKER_RADIUS);
    add<Label>(styles::BlackLabel_30, entry.time);
    add<Label>(styles::GrayLabel_26, entry.from)->setPercentWidth(100);
    add<Label>(ENTRY_PRICE, entry.price);
  }

 protected:
  void drawBackground(double, double height) override {
    // The bar ends at the disc's centre where no neighbour follows. With a height of 120, the
    // first row draws it from 60 to 120, a middle row from 0 to 120 and the last from 0 to 60. A
    // single entry gets 60 to 60, so only its disc shows.
    const double top = isFirst_ ? height / 2 : 0, bottom = isLast_ ? height / 2 : height;
    graphics().clear();
    graphics().beginFill(MARKER_COLOR);
    graphics().drawRect(MARKER_RADIUS - MARKER_BAR / 2, top, MARKER_BAR, bottom - top);
    graphics().drawCircle(MARKER_RADIUS, height / 2, MARKER_RADIUS);
  }

 private:
  const bool isFirst_, isLast_;
};

}  // namespace

// `history` is a copy, so shortening it leaves the caller's list as it was. If limits::ROWS were
// 50, a list of 53 would lose the 3 entries from index 49 on and keep 0 to 48 and the publication
// at 52.
CollectCarHistoryView::CollectCarHistoryView(CarHistory history) : Screen("更新记录") {
  body->setBackgroundColor(0xFFFFFF);
  const auto page = addScrollingColumn(*body, 0, HISTORY_MARGIN);
  page->setPaddingBottom(0);
  page->add<Label>(HISTORY_TITLE, history.carInfo)->setPercentWidth(100);
  page->add<Group>()->setHeight(ENTRY_GAP);
  // Shorten a long history to the newest entries and the very first one.
  if (const auto more = history.entries.size() - limits::ROWS; more > 0) history.entries.remove(limits::ROWS - 1, more);
  // Comparing addresses finds the ends by position, so an entry with the same content elsewhere is
  // not mistaken for one. The list must not change during this loop.
  for (const CarHistory::Entry& entry : history.entries)
    page->add<CollectCarHistoryGroup>(entry, &entry == &history.entries.first(), &entry == &history.entries.last());
}

}  // namespace velmora
