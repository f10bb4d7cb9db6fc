/*
 * Opens the pickers, works them by taps and compares what they report with what was confirmed. The
 * wheel, date and alphabetic pickers are pop-ups on a plain stage, while the list picker is a
 * screen of its own. Callbacks append to a list named heard, so its exact content also proves that
 * cancelling, closing or tapping a heading reported nothing. The waits after taps matter, because
 * wheels and sheets need time to settle.
 */
#include "ScreenTest.h"

#include "../ui/Touches.h"
#include "screens/pickers/ListPicker.h"
#include "screens/pickers/PopListComponent.h"
#include "screens/pickers/TriDateSpinnerComponent.h"
#include "screens/pickers/WheelPickers.h"

namespace velmora {
namespace {

class PickerSheets : public UiTest {
 protected:
  // The pop-up manager is shared by all tests, so sheets left open by a failed one are cleared
  // here.
  ~PickerSheets() override { PopUpManager::getInstance().cleanPool(); }

  // Turns a wheel by taps on the row below or above its middle.
  void turn(const SpinnerList& wheel, int rows) {
    for (int i = 0; i < std::abs(rows); ++i) {
      // copysign gives the row height the sign of rows: -2 means two taps above the middle, and 0
      // means none.
      stage->tap(touches::middleOf(wheel) + QPointF(0, std::copysign(wheel.rowHeight(), rows)));
      seconds(1);
    }
  }
  void tapText(const QString& text) {
    touches::tapText(*stage, text);
    seconds(1);
  }
  template <class Picker, class... Args>
  std::shared_ptr<Picker> open(Args&&... args) {
    const auto picker = std::make_shared<Picker>(std::forward<Args>(args)...);
    picker->show();
    seconds(1);
    return picker;
  }
  static int popUps() { return PopUpManager::getInstance().numWindows(); }

  QStringList heard;
  const WheelPicker::Chosen hear = [this](const QString& text) { heard += text; };
};

TEST_F(PickerSheets, WheelsTellWhatWasConfirmedAndNothingElse) {
  const QStringList directions{"东", "南", "西"}, inspections{"2024", "2025", "未检"};
  open<SpinnerListSetComponent>("朝向", directions, hear);
  tapText("确定");
  turn(*open<SpinnerListSetComponent>("朝向", directions, hear)->spinnerList, 2);
  tapText("确定");
  turn(*open<SpinnerListSetComponent>("朝向", directions, hear)->spinnerList, 1);
  tapText("取消");
  // With no rows there is nothing to choose, so confirming reports nothing.
  open<SpinnerListSetComponent>("朝向", QStringList(), hear);
  tapText("确定");
  for (const int year : {1, 2}) {
    const auto picker = open<DoubleSpinnerListComponent>("年检到期", inspections, hear);
    // The wheels start at November 2024. One year on and two months back give 202509. Two rows on,
    // the left wheel stands at 未检, which is reported without a month.
    turn(*picker->leftSpinner, year);
    turn(*picker->rightSpinner, -2);
    tapText("确定");
  }
  EXPECT_THAT(heard, testing::ElementsAre("东", "西", "202509", "未检"));
  EXPECT_EQ(popUps(), 0);
}

TEST_F(PickerSheets, AWheelThatIsOnlyLookedAtChangesNothing) {
  for (const char* present : {"202507", "未检", ""}) {
    open<DoubleSpinnerListComponent>("年检到期", QStringList{"2024", "2025", "未检"}, hear, present);
    tapText("确定");
  }
  EXPECT_THAT(heard, testing::ElementsAre("202507", "未检", "202411")) << "without one it is this month";
}

TEST_F(PickerSheets, TheDateSheetOffersOnlyTheRangeOfThisOpening) {
  const struct {
    QDate first, last, day;
    int years, months, days;  // how far the wheels are turned, in this order
    QDate picked;
  } cases[] = {
      {{2014, 5, 21}, {2014, 6, 19}, {}, -1, -1, -2, {2014, 5, 21}},
      {{2014, 5, 21}, {2014, 6, 19}, {}, 1, 3, 2, {2014, 6, 19}},
      {{2014, 5, 27}, {2014, 8, 19}, {2014, 5, 31}, 0, 1, 0, {2014, 6, 30}},
      {{2027, 12, 20}, {2028, 3, 10}, {2027, 12, 31}, 1, -1, 30, {2028, 2, 29}},
      {{2027, 12, 20}, {2028, 3, 10}, {2028, 1, 5}, -1, 0, 1, {2027, 12, 21}},
  };
  // One sheet serves all the cases, so a range left over from an earlier opening would show up in
  // a later one.
  const auto sheet = std::make_shared<TriDateSpinnerComponent>();
  // Closes the sheet from within its own event. The pointer above keeps it alive, so that
  // selectedDate can still be read.
  sheet->addEventListener(EventObject::CHANGE, Listener([](EventObject&) { PopUpManager::getInstance().cleanPool(); }));
  for (const auto& one : cases) {
    sheet->open(one.first, one.last, one.day);
    // The year is turned first, as it limits the months, and both limit the days. In the fourth
    // case 2028 has no December in range, so the month becomes March. One back is February, and 30
    // turns of the day stop at the 29th, a leap day. In the fifth, 2027 offers only December from
    // the 20th, so the 5th becomes the 20th and one turn gives the 21st.
    seconds(1);
    turn(*sheet->dateSpinner1->years, one.years);
    turn(*sheet->dateSpinner1->months, one.months);
    turn(*sheet->dateSpinner1->days, one.days);
    tapText("确定");
    EXPECT_EQ(sheet->selectedDate.toString().toStdString(), one.picked.toString().toStdString());
    EXPECT_EQ(popUps(), 0);
  }
}

TEST_F(PickerSheets, TheAlphabeticListTellsChoicesButNoHeadings) {
  const Choices brands{std::make_shared<Choice>("白鹭", "7"), std::make_shared<Choice>("碧涛", "3")};
  const OnChoice chosen = [this](const auto& brand) { heard += brand->value; };
  touches::tap(*open<PopListComponent>("品牌", brands, chosen)->headerBar->returnBtn);
  EXPECT_EQ(popUps(), 0);

  // Row 0 is a heading, so the tap must leave the sheet open and report nothing.
  touches::tap(*open<PopListComponent>("品牌", brands, chosen)->brandList->list->rowAt(0));
  EXPECT_EQ(popUps(), 1);
  tapText("白鹭");
  EXPECT_THAT(heard, testing::ElementsAre("7"));
  EXPECT_EQ(popUps(), 0);
}

using PickerScreen = ScreenTest;

TEST_F(PickerScreen, OpensOnWhatWasChosenAndClosesWithTheLastLevel) {
  Choices kinds;
  for (int i = 0; i < 40; ++i) kinds.push_back(std::make_shared<Choice>(QString("类别%1").arg(i), QString::number(i)));
  // A choice marked this way is reported but keeps the picker open, so that its next level can be
  // set.
  kinds[30]->isChildren = true;
  QStringList heard;
  const OnChoice chosen = [&](const auto& kind) { heard += kind->value; };
  const auto left = open<ListPicker>("职位类别", chosen);
  goBack();
  EXPECT_FALSE(left->stage());

  const auto picker = open<ListPicker>("职位类别", chosen);
  picker->list->setChoices(kinds, "30");
  EXPECT_EQ(picker->list->selectedItem(), kinds[30]);
  tap("类别30");
  seconds(1);
  picker->list->setChoices({kinds[1], kinds[2]}, "30");
  // The id "30" is not among the new rows, so nothing is selected.
  EXPECT_EQ(picker->list->selectedIndex(), -1);
  tap("类别2");  // ignored: the new rows have only just appeared
  seconds(1);
  tap("类别1");
  tap("类别2");  // ignored, since the picker is closing
  seconds(1);
  EXPECT_THAT(heard, testing::ElementsAre("30", "1"));
  EXPECT_FALSE(picker->stage());
}

}  // namespace
}  // namespace velmora
