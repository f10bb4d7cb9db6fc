/*
 * Drives the date picker and the district and zone picker by simulated touches, mouse wheel and
 * time. A test puts a picker on the stage or into the pop-up layer, lets frames pass, moves the
 * wheels and reads the rows, the result and the events. Functions put into
 * DualSpinnerComponentController::sources() stand in for the server and keep the reply callback,
 * so that a test can answer late, twice or out of order. These sources and the pop-up layer are
 * shared by the whole process, so the fixture empties both after each test.
 */
#include "UiTest.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/widgets/DateSpinnerComponent.h"
#include "ui/widgets/DualSpinnerComponent.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

class Pickers : public UiTest {
 protected:
  // The functions in sources() refer to locals of the test, so they must not outlive it.
  ~Pickers() override {
    PopUpManager::getInstance().cleanPool();
    DualSpinnerComponentController::sources() = {};
  }
  static void tap(const Element& element) {
    element.stage()->tap(element.toStage({element.width() / 2, element.height() / 2}));
  }
  // Drags a wheel by this many rows. The finger rests before it is lifted, so that the wheel does not go on turning.
  void turn(SpinnerList& wheel, double rows) {
    QPointF at = wheel.toStage({wheel.width() / 2, wheel.height() / 2});
    stage->touchDown(at);
    // The first 13 units only get the drag going and do not count as rows. A positive number moves
    // the finger up, towards later rows.
    at.ry() += rows > 0 ? -13 : 13;
    stage->touchMove(at);
    at.ry() -= rows * wheel.rowHeight();
    stage->touchMove(at);
    seconds(0.3);
    stage->touchMove(at);
    stage->touchUp(at);
  }
};

std::vector<QString> names(const Localities& list) {
  std::vector<QString> all;
  for (const auto& one : list.toVector()) all.push_back(one->displocal_name);
  return all;
}

}  // namespace

TEST_F(Pickers, AWheelStopsOnARowAndTellsAtOnce) {
  const auto picker = stage->add<DateSpinnerComponent>();
  frames(2);
  SpinnerList& days = *picker->rightSpinner;
  std::vector<int> heard;
  days.addEventListener(SpinnerList::CHANGE, Listener([&](EventObject& event) {
                          heard.push_back(static_cast<IndexChangeEvent&>(event).newIndex);
                        }));
  // An index set by code sends no CHANGE, unlike the turns and the tap below.
  days.setSelectedIndex(30);
  EXPECT_TRUE(heard.empty());
  turn(days, 1.3);  // past the last day, to the first one
  frames(1);
  EXPECT_THAT(heard, ElementsAre(0));
  seconds(1);
  // Less than half a row, so the wheel falls back to row 0 and sends nothing.
  turn(days, -0.3);
  seconds(1);
  EXPECT_EQ(days.selectedIndex(), 0);
  stage->tap(days.toStage({10, days.height() / 2 + 2 * days.rowHeight()}));
  seconds(1);
  EXPECT_THAT(heard, ElementsAre(0, 2));
  // From row 2, a wheel movement of 1.2 rows gives 3.2, which settles on row 3.
  stage->wheel(days.toStage({10, 10}), -1.2 * days.rowHeight());
  seconds(1);
  EXPECT_EQ(days.selectedIndex(), 3);

  SpinnerList& years = *picker->leftSpinner;
  // The years do not wrap round as the days do: a drag far past the start ends on the first row.
  turn(years, -100);
  seconds(1);
  EXPECT_EQ(years.selectedIndex(), 0);
}

TEST_F(Pickers, ADateIsWorkedOutByTheCalendar) {
  const auto at = [](int year, int month, int day) { return QDate(year, month, day).startOfDay().toMSecsSinceEpoch(); };
  Clock::instance().setManualTime(at(2020, 6, 15));
  const auto today = std::make_shared<DateSpinnerComponent>();
  PopUpManager::getInstance().showWindow(today);
  seconds(1);
  // Row 0 stands for 1983, as the offsets below show, so 41 rows reach 2023.
  EXPECT_EQ(today->leftSpinner->items()->count(), 41);
  tap(*today->confirm);
  EXPECT_EQ(today->selectedDate, QDate(2020, 6, 15));
  EXPECT_EQ(PopUpManager::getInstance().numWindows(), 0);

  // A day that the month lacks runs over into the next one. February 2014 has 28 days, so its 31st
  // becomes 3 March; April has 30, so its 31st becomes 1 May.
  struct {
    int year, month, day;
    QDate date;
  } cases[] = {{2014, 2, 31, {2014, 3, 3}}, {2016, 2, 29, {2016, 2, 29}}, {2015, 4, 31, {2015, 5, 1}}};
  std::vector<QString> heard;
  for (const auto& one : cases) {
    const auto picker = stage->add<DateSpinnerComponent>();
    for (const char* type : {EventObject::COMPLETE, PickerPanel::CANCEL})
      picker->addEventListener(type, Listener([&](EventObject& event) { heard.push_back(event.type()); }));
    frames(2);
    picker->leftSpinner->setSelectedIndex(one.year - 1983);
    picker->minddleSpinner->setSelectedIndex(one.month - 1);
    picker->rightSpinner->setSelectedIndex(one.day - 1);
    tap(*picker->cancle);
    EXPECT_TRUE(picker->selectedDate.isNull());
    tap(*picker->confirm);
    EXPECT_EQ(picker->selectedDate, one.date);
    // Takes the events out and leaves the list empty for the next case.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("cancel", "complete"));
    picker->destroy();
  }
  Clock::instance().setManualTime(at(2026, 12, 26));
  EXPECT_EQ(DateSpinnerComponent().endd, QDate(2027, 12, 31));
  Clock::instance().setManualTime();
}

TEST_F(Pickers, ZonesFollowTheirDistrictHoweverLateTheyCome) {
  using Answer = std::function<void(const std::optional<std::vector<DispLocal>>&)>;
  // Requests by the id of the parent. A new request for the same id replaces the entry.
  std::map<int, Answer> asked;
  DualSpinnerComponentController::sources().getLocalChild = [&](int id, Answer answer) {
    asked[id] = std::move(answer);
  };
  const auto picker = std::make_shared<DualSpinnerComponent>();
  picker->historyVO = std::make_shared<DualSpinnerVO>();
  // District 12 is row 1 of the answer for city 1, and zone 122 is row 1 of the answer for
  // district 12.
  picker->historyVO->cityID = 1;
  picker->historyVO->preDefinedDistrictId = 12;
  picker->historyVO->preDefinedZoneId = 122;
  PopUpManager::getInstance().showWindow(picker, "bottom");
  seconds(1);
  asked[1]({{{11, "东城"}, {12, "朝阳"}, {13, "海淀"}}});
  EXPECT_EQ(picker->leftSpinner->selectedIndex(), 1);
  asked[12]({{{121, "国贸"}, {122, "望京"}}});
  EXPECT_EQ(picker->rightSpinner->selectedIndex(), 1);

  // District 13 has no answer yet, so the zones of district 12 must be gone.
  turn(*picker->leftSpinner, 1);
  seconds(1);
  EXPECT_TRUE(picker->dataRightside->empty());
  turn(*picker->leftSpinner, -2);
  seconds(1);
  // Copied, because a later request for district 11 would replace the entry in the map.
  const Answer first = asked[11];
  turn(*picker->leftSpinner, 1);
  seconds(1);
  turn(*picker->leftSpinner, -1);
  seconds(1);
  first({{{110, "东单"}, {111, "王府井"}}});
  // The second answer for district 11 must not undo this choice, and the late one for district 13
  // must not replace the zones.
  picker->rightSpinner->setSelectedIndex(1);
  asked[11]({{{110, "东单"}, {111, "王府井"}}});
  asked[13]({{{131, "中关村"}}});
  EXPECT_THAT(names(*picker->dataRightside), ElementsAre("东单", "王府井"));

  tap(*picker->confirm);
  const auto result = picker->historyVO;
  EXPECT_EQ(result->selectedDistrict->displocal_id, 11);
  EXPECT_EQ(result->selectedCommerialGroup->displocal_name, "王府井");
  // The confirmed object carries the lists as well, so a picker opened with it fills both wheels
  // without a request.
  asked.clear();
  const auto again = std::make_shared<DualSpinnerComponent>();
  again->historyVO = result;
  PopUpManager::getInstance().cleanPool();
  PopUpManager::getInstance().showWindow(again, "bottom");
  frames(2);
  EXPECT_TRUE(asked.empty());
  EXPECT_EQ(again->leftSpinner->selectedIndex(), 0);
  EXPECT_THAT(names(*again->dataRightside), ElementsAre("东单", "王府井"));
}

TEST_F(Pickers, AuctionZonesComeFromTheBiddingService) {
  std::vector<QString> asked;
  std::function<void(const std::optional<QString>&)> answer;
  DualSpinnerComponentController::sources().bidding = [&](const QString& path, const QString& parameter, auto reply) {
    asked.push_back(path + " " + parameter);
    answer = std::move(reply);
  };
  const auto open = [&] {
    const auto picker = std::make_shared<DualSpinnerComponent>();
    picker->interfacetype = DualSpinnerComponentController::VIP_AUCTION_LOCATION_SERVICE;
    // The district is put in by hand, so the zones are the first thing that the picker asks for.
    const auto district = std::make_shared<DispLocal2>();
    district->displocal_id = 12;
    picker->dataLeftside->append(district);
    PopUpManager::getInstance().showWindow(picker, "bottom");
    frames(2);
    return picker;
  };
  auto picker = open();
  EXPECT_THAT(asked, ElementsAre("/region3g dlid=12"));
  // A text that is no JSON and a missing answer count as the same failure. Even after the second
  // one, the hint is there just once.
  for (const std::optional<QString>& bad : {std::optional<QString>("<html>502"), std::optional<QString>()}) {
    answer(bad);
    EXPECT_TRUE(picker->dataRightside->empty());
    EXPECT_THAT(PassingHint::instance().texts(), ElementsAre(textOf({ResultCode::FAIL_SERVER})));
  }
  // The picker stays open, so that the user can choose another district.
  answer(R"({"code":"-1","msg":"该区域暂停竞价"})");
  EXPECT_THAT(PassingHint::instance().texts(), testing::Contains("该区域暂停竞价"));
  EXPECT_TRUE(picker->stage());
  EXPECT_TRUE(picker->dataRightside->empty());
  answer(R"({"code":-1})");
  EXPECT_THAT(PassingHint::instance().texts(), testing::Not(testing::Contains("")));
  // The service may send an id as a number or as text.
  answer(R"({"code":0,"msg":"","data":[{"localId":121,"localName":"国贸"},{"localId":"122","localName":"望京"}]})");
  EXPECT_THAT(names(*picker->dataRightside), ElementsAre("国贸", "望京"));
  EXPECT_EQ(picker->dataRightside->at(1)->displocal_id, 122);

  picker->dataLeftside->append(std::make_shared<DispLocal2>());
  seconds(1);
  // Keeps the reply that belongs to district 12 before the turn to the other district can replace
  // it.
  const auto late = answer;
  turn(*picker->leftSpinner, 1);
  seconds(1);
  late(R"({"data":[{"localId":121,"localName":"国贸"}]})");
  EXPECT_TRUE(picker->dataRightside->empty()) << "he would bid for another district than he reads";

  picker.reset();  // now only the pop-up layer holds it
  PopUpManager::getInstance().cleanPool();
  // The reply outlives its picker and must then do nothing.
  answer("{}");
}
