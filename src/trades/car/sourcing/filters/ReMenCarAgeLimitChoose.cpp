/*
 * Lets the dealer choose a car's age by a button or by two wheels of years, and reports it as a
 * range of years with a caption. A button reports at once and leaves out the rows. The wheels wait
 * for confirm(), which also reports their rows, so that the caller can save them.
 */
#include "car/sourcing/filters/ReMenCarAgeLimitChoose.h"

#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr int FIRST_YEAR = 2000, LONG_AGO = 1970, ANY_AGE = 100;

constexpr struct {
  int year;
  const char* text;
} HOT_AGES[] = {{ANY_AGE, "不限"}, {1, "1年内"}, {2, "2年内"}, {3, "3年内"}, {5, "5年内"}, {8, "8年内"}};

// Never before FIRST_YEAR, even if the device's clock is wrong.
int thisYear() {
  return std::max(FIRST_YEAR, TimeShift::today().year());
}

// From 1970 to 2005 reads "2005以前", and from 2003 to 2005 reads "2003-2005".
QString spanOf(int startYear, int endYear) {
  return startYear == LONG_AGO ? QString("%1以前").arg(endYear) : QString("%1-%2").arg(startYear).arg(endYear);
}

std::shared_ptr<RangeWheels> yearWheels() {
  RangeWheels::Steps endYearList;
  for (int year = FIRST_YEAR, last = thisYear(); year <= last; ++year)
    endYearList.push_back(std::make_shared<RangeWheels::Step>(QString::number(year) + "年", year));
  RangeWheels::Steps startYearList = endYearList;
  startYearList.insert(startYearList.begin(), std::make_shared<RangeWheels::Step>("2000年以前", LONG_AGO));
  const auto wheels = std::make_shared<RangeWheels>(startYearList, endYearList, 1);
  // Starts in the middle. If the years run from 2000 to 2020, both wheels go to row 10, which is
  // 2009 at the start and 2010 at the end because of the extra row.
  for (const auto& wheel : {wheels->startList, wheels->endList}) wheel->setSelectedIndex(int(endYearList.size()) / 2);
  return wheels;
}

YearPlaces placesOf(const RangeWheels& wheels) {
  return {wheels.startList->selectedIndex(), wheels.endList->selectedIndex()};
}

void putAt(RangeWheels& wheels, const YearPlaces& places) {
  wheels.startList->setSelectedIndex(places.startYearIndex);
  wheels.endList->setSelectedIndex(places.endYearIndex);
}

}  // namespace

ReMenCarAgeLimitChoose::ReMenCarAgeLimitChoose(const YearPlaces& saved, std::function<void(const CarAgeChoice&)> chosen)
    : FilterSheet("选择车龄"), chosen_(std::move(chosen)), chooseView(yearWheels()) {
  putAt(*chooseView, saved);
  // Read back from the wheels, so that it holds the rows they show, even if `saved` has none.
  confirmed_ = placesOf(*chooseView);
  addCaption("热门车龄");
  addHotButtons(textsOf(HOT_AGES), LINE_NUM, TouchEvent::CLICK, [this](int index) {
    const auto& [age, text] = HOT_AGES[index];
    // In 2020, the button for 3 years gives 2017 to 2020. "不限" gives 1920 to 2020, so it is still
    // sent as a range.
    const int end = thisYear(), start = end - age;
    close();
    chosen_({start, end, age == ANY_AGE ? QString(text) : spanOf(start, end)});
  });
  addCaption("按上牌年份");
  addWheels(chooseView);
}

void ReMenCarAgeLimitChoose::recoverOption() {
  putAt(*chooseView, confirmed_);
}

void ReMenCarAgeLimitChoose::confirm() {
  confirmed_ = placesOf(*chooseView);
  chosen_({chooseView->start(), chooseView->end(), spanOf(chooseView->start(), chooseView->end()), confirmed_});
}

}  // namespace velmora
