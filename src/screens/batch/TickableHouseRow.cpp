/*
 * Adds the date, the community with the price, and yesterday's views to the title and tick box of
 * the base class. showHouse() and measure() both use houseInfoOf(), so the height fits the text
 * that is shown.
 */
#include "screens/batch/TickableHouseRow.h"

#include "runtime/Limits.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double SHORT_ROW = 117;
constexpr int COMMUNITY_LETTERS = 10;

// Empty only if both community and price are, which measure() relies on.
QString houseInfoOf(const PostLstData& house) {
  if (house.community.isEmpty()) return house.price;
  return limits::cut(house.community, COMMUNITY_LETTERS) + QChar(0x3000) + house.price;
}

}  // namespace

TickableHouseRow::TickableHouseRow(std::shared_ptr<const BatchSelection> selection)
    : TickableRow(std::move(selection)),
      timeTextView_(addBesideTitle(styles::GrayLabel_30_number)),
      houseInfoTextView_(addText(styles::GrayLabel_30, SECOND_LINE_TOP)),
      yesterdayCountTextView_(lastLine->add<Label>(styles::GrayLabel_30)) {
  houseInfoTextView_->setLeft(0);
}

void TickableHouseRow::showHouse(const PostLstData& house, bool canBeTicked) {
  showPost(house.tid, house.title, canBeTicked);
  timeTextView_->setText(house.time);
  houseInfoTextView_->setText(houseInfoOf(house));
  yesterdayCountTextView_->setText("昨日浏览" + QString::number(house.viewNum));
}

void TickableHouseRow::measure() {
  TickableRow::measure();
  // The last line hangs at the bottom: its top is at 164 - 14 - 40 = 110 in a full row, and at 117
  // - 14 - 40 = 63 in a short one, about where the second line would begin.
  if (data() && !isPrompt() && houseInfoOf(record<PostLstData>()).isEmpty())
    setMeasuredSize(measuredWidth(), SHORT_ROW);
}

}  // namespace velmora
