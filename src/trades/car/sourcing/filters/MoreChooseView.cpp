/*
 * Lets the dealer set a price range, a sort order and a kind of seller, and hands them over
 * together. The price has two inputs: a quick button sets the wheels, and a turn of a wheel
 * removes the button's highlight, so the wheels alone hold the price that counts. Sort order and
 * seller are indexes into tables that also hold the codes for the server and for the usage
 * reports. confirmed_ keeps the last confirmed values, from which recoverOption() restores the
 * widgets.
 */
#include "car/sourcing/filters/MoreChooseView.h"

#include "car/Reports.h"

namespace velmora {
namespace {

constexpr int HIGHEST_PRICE = 100;

// Each start and end must also be a value on the wheels of priceWheels(). Otherwise a tap would
// leave that wheel where it was.
constexpr struct {
  const char* text;
  int start, end;
} QUICK_PRICES[] = {{"不限", 0, MoreOptions::NO_LIMIT},
                    {"3万以下", 0, 3},
                    {"3-5万", 3, 5},
                    {"5-10万", 5, 10},
                    {"10-20万", 10, 20},
                    {"20-30万", 20, 30},
                    {"30-50万", 30, 50},
                    {"50万以上", 50, MoreOptions::NO_LIMIT}};

struct CodedChoice {
  const char *text, *code, *report;
};
using CodedChoices = std::array<CodedChoice, 3>;

constexpr CodedChoices SORTS{
    {{"最新发布", MoreOptions::SORT_POST, CarReportLogData::COLLECT_CAR_SORT_POSTITEM_CLICK},
     {"最近刷新", MoreOptions::SORT_REFRESH, CarReportLogData::COLLECT_CAR_SORT_REFRESHITEM_CLICK},
     {"最近调价", MoreOptions::SORT_CHANGE, CarReportLogData::COLLECT_CAR_SORT_CHANGEITEM_CLICK}}};
constexpr CodedChoices ABILITIES{
    {{"全部", MoreOptions::ABILITY_ALL, CarReportLogData::COLLECT_CAR_ABILITY_ALLITEM_CLICK},
     {"个人", MoreOptions::ABILITY_INDIVIDUAL, CarReportLogData::COLLECT_CAR_ABILITY_INDIVIDUALITEM_CLICK},
     {"商家", MoreOptions::ABILITY_SELLER, CarReportLogData::COLLECT_CAR_ABILITY_SELLERITEM_CLICK}}};

// The start wheel runs from 0 to 100, the end wheel from 1 to 100 and then to NO_LIMIT. Row 5 is
// thus 5 on the one and 6 on the other. With a lead of 0, a wheel that follows lands one step
// away, and a start of 100 still has an end to go with it.
std::shared_ptr<RangeWheels> priceWheels() {
  RangeWheels::Steps starts;
  for (int price = 0; price <= HIGHEST_PRICE; ++price)
    starts.push_back(std::make_shared<RangeWheels::Step>(QString::number(price) + "万", price));
  RangeWheels::Steps ends(starts.begin() + 1, starts.end());
  ends.push_back(std::make_shared<RangeWheels::Step>("100万以上", MoreOptions::NO_LIMIT));
  return std::make_shared<RangeWheels>(starts, ends, 0);
}

// Selects the first choice. Sends a usage report for each selection, whether the dealer or the app has made it.
void reportSelections(RadioButtonGroup& group, const CodedChoices& choices) {
  group.addEventListener(EventObject::CHANGE, [&group, &choices](EventObject&) {
    ReportLog::report(choices[size_t(group.selectedIndex())].report);
  });
  // Comes after the listener, so this first selection is reported too. It also gives confirm() a
  // valid index if the dealer touches nothing.
  group.setSelectedIndex(0);
}

// A code that is not in the table leaves the selection as it is.
void selectCode(RadioButtonGroup& group, const CodedChoices& choices, const QString& code) {
  for (size_t i = 0; i < choices.size(); ++i)
    if (code == choices[i].code) group.setSelectedIndex(int(i));
}

}  // namespace

MoreChooseView::MoreChooseView(const MoreOptions& saved, std::function<void(const MoreOptions&)> chosen)
    : FilterSheet("更多筛选"), chosen_(std::move(chosen)), prices_(priceWheels()), confirmed_(saved) {
  addCaption("价格");
  quickPrices_ = addHotButtons(textsOf(QUICK_PRICES), LINE_NUM, TouchEvent::DOWN, [this](int index) {
    setQuickPrice(index);
    prices_->setValues(QUICK_PRICES[index].start, QUICK_PRICES[index].end);
  });
  addWheels(prices_);
  // Removes the highlight even if the wheels are turned to a range that has a button.
  prices_->onTurn = [this] { setQuickPrice(-1); };
  addCaption("排序");
  sorts_ = addChoices(textsOf(SORTS));
  reportSelections(*sorts_, SORTS);
  addCaption("车源");
  abilities_ = addChoices(textsOf(ABILITIES));
  reportSelections(*abilities_, ABILITIES);
}

void MoreChooseView::setQuickPrice(int index) {
  quickPrice_ = index;
  highlight(*quickPrices_, index);
}

// An end price of 0 stands for any price, but the end wheel has no such row, so it is shown as
// NO_LIMIT.
void MoreChooseView::recoverOption() {
  prices_->setValues(confirmed_.selectedStartPrice,
                     confirmed_.selectedEndPrice > 0 ? confirmed_.selectedEndPrice : MoreOptions::NO_LIMIT);
  // The highlight may belong to a button that was tapped but not confirmed, and must go if the
  // restored range differs from it.
  if (quickPrice_ >= 0 &&
      (QUICK_PRICES[quickPrice_].start != prices_->start() || QUICK_PRICES[quickPrice_].end != prices_->end()))
    setQuickPrice(-1);
  selectCode(*sorts_, SORTS, confirmed_.selectedSort);
  selectCode(*abilities_, ABILITIES, confirmed_.selectedAbility);
}

void MoreChooseView::confirm() {
  // The wheels show the whole range as long as there is no filter by price. If the dealer confirms them like this,
  // leave the end price at 0, which means no filter. But if there was a filter, the dealer has chosen the whole range,
  // so it is sent as a range.
  const bool isLimited =
      prices_->start() > 0 || prices_->end() != MoreOptions::NO_LIMIT || confirmed_.selectedEndPrice > 0;
  // `isLimited` must be worked out before this, since it reads the previous end price. A whole
  // range sent once is stored with the end NO_LIMIT, so it is sent again at later confirmations.
  confirmed_ = {prices_->start(), isLimited ? prices_->end() : 0, SORTS[size_t(sorts_->selectedIndex())].code,
                ABILITIES[size_t(abilities_->selectedIndex())].code};
  chosen_(confirmed_);
}

}  // namespace velmora
