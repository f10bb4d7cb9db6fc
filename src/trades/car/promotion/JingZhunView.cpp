/*
 * Lets the dealer enter cities and prices for a promotion, checks them and sends them. The first
 * entry read fills the inputs, and wanted_ records that state. On sending, wanted_ carries both
 * the loaded and the entered values, so that JingZhunModel can take unedited ones from the
 * server's current entry. Later reads go through catchUp(), which refreshes prices and leaves the
 * cities alone.
 */
#include "car/promotion/JingZhunView.h"

#include "car/Reports.h"
#include "car/promotion/ClickPromotionAmountRow.h"
#include "car/promotion/ClickPromotionStyles.h"
#include "model/Settings.h"
#include "platform/DeviceLinks.h"
#include "runtime/Limits.h"
#include "screens/pickers/PopListComponent.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr double CONSENT_GAP = 12;
constexpr Style RULES_TEXT{.color = 0x0FB3EA, .size = 35, .fontName = fonts::LIGHT};
constexpr Style RULES_LINK{.normalBackgroundAlpha = 0, .textStyle = &RULES_TEXT};

// A row whose parts are put one below the other if there is no room for them side by side.
class ConsentLine : public HGroup {
  void layoutContents(double width, double) override {
    double needed = paddingLeft() + paddingRight() + gap() * (numChildren() - 1);
    for (int i = 0; i < numChildren(); ++i) needed += childAt(i)->preferredWidth();
    const BoxLayout::Direction direction = needed > width ? BoxLayout::VERTICAL : BoxLayout::HORIZONTAL;
    // A new layout pass is requested only if the direction has changed; otherwise each pass would
    // request another. With no padding, a gap of 12 and parts 300 and 280 wide, 592 is needed: a
    // width of 600 keeps one row, 580 stacks them.
    if (std::exchange(static_cast<BoxLayout&>(layout()).direction, direction) == direction) return;
    invalidateLayout();
  }
};

}  // namespace

JingZhunView::JingZhunView(const MemberPost& post) : ClickPromotionScreen("设置精准推广", post) {
  const auto prices = addBlock();
  onePriceInput_ = prices->add<ClickPromotionAmountRow>("点击出价");
  dayPriceInput_ = prices->add<ClickPromotionAmountRow>("每日预算");
  const auto cities = addBlock();
  cities->add<DetailEntryRow>("推广城市", [this] { offerCities(); })->state->setText("添加城市");
  cityGroup_ = cities->add<CityGroupComponent>();
  addConsent();
  addButton(views::OperateJingZhunButtonStyle, "确定推广", [this] { uploadJingZhunHandler(); })->tapGuardMs = LOOK_MS;
}

void JingZhunView::addConsent() {
  const auto line = addInset<ConsentLine>();
  line->setVerticalAlign(BoxLayout::MIDDLE);
  line->setGap(CONSENT_GAP);
  sureBtn_ = line->add<CheckBox>(views::JingZhunCheckBtnStyle, "我已阅读并同意");
  const auto tipLabel = line->add<Button>(RULES_LINK, "《Orvane推广规则》");
  tipLabel->setAlign("left");
  tipLabel->addEventListener(
      TouchEvent::CLICK, [](EventObject&) { DeviceLinks::open(QUrl(Settings::instance().helpSite + "/316.html")); });
}

void JingZhunView::show(const CpcEntry& entry) {
  if (std::exchange(isFilled_, true)) {
    // Show prices that were changed elsewhere since the form was filled in. But keep the form as it is while changes
    // that the dealer has sent are unconfirmed (edited() then differs from stored()). The server may have accepted
    // them, and catchUp() would lose track of them.
    if (wanted_.edited() == wanted_.stored()) catchUp(entry);
    return;
  }
  const bool isPromoted = entry.subscribe_id != 0;
  // An existing promotion starts from its own prices, a new one from the server's reference price
  // and default budget. This must precede the two reset() calls, which put the suggestions into
  // the inputs.
  suggest(isPromoted ? entry.bid : entry.reference_price, isPromoted ? entry.budget : entry.default_budget);
  onePriceInput_->reset();
  dayPriceInput_->reset();
  for (const CpcCityInfo& city : entry.city_info_list.mid(0, limits::ROWS))
    cityGroup_->addCity({city.displocal_id, city.displocal_name});
  // Read back from the inputs, not from `entry`: cities cut off by the limit above then do not
  // count as removed by the dealer.
  wanted_ = terms();
}

void JingZhunView::suggest(int bidFen, int budgetFen) {
  onePriceInput_->setSuggested(Money::fromFen(bidFen));
  dayPriceInput_->setSuggested(Money::fromFen(budgetFen));
}

// The cities

void JingZhunView::offerCities() {
  ReportLog::report(CarReportLogData::CAR_JING_ZHUN_OTHER_CITY_CLICK);
  ask(JingZhunEvent::LOAD_CITY_LIST, {}, Cover::BUSY, [this](const QList<DispLocal>& cities) {
    Choices rows;
    for (const auto& [id, name] : cities)
      if (!name.isEmpty()) rows.push_back(std::make_shared<Choice>(name, QString::number(id)));
    // The id travels through the list as text, 12 as "12", and is turned back into a number here.
    const auto chosen = [this](const std::shared_ptr<Choice>& row) { addCity({row->value.toInt(), row->text}); };
    std::make_shared<PopListComponent>("全部城市", rows, bound(chosen))->show();
  });
}

void JingZhunView::addCity(const DispLocal& city) {
  ReportLog::report(CarReportLogData::CAR_JING_ZHUN_CITY_CLICK);
  cityGroup_->addCity(city);
  // Sent after the city has joined the group, so the prices are suggested for the whole selection.
  // The request has no prices because changeCity() sends only the post and the cities.
  ask(JingZhunEvent::CHANGE_CITY, ClickPromotionTerms{ids(), cityGroup_->ids()}, Cover::NONE,
      [this](const CpcEntry& entry) { suggest(entry.reference_price, entry.default_budget); })
      .orElse([](const Failure&) {});  // the former suggestions stay
}

// Sending the form

QString JingZhunView::judge() {
  if (!sureBtn_->selected()) return "请您勾选确定同意Orvane推广规则！";
  if (cityGroup_->ids().isEmpty()) return "请选择一个推广城市！";
  if (!onePriceInput_->amount()) {
    onePriceInput_->reset();
    return "点击出价仅可设置0.01~9999.99数字";
  }
  if (!dayPriceInput_->amount()) {
    dayPriceInput_->reset();
    return "每日预算仅可设置0.01~9999.99数字";
  }
  // Both amounts are known to be present here, so this compares prices and not empty optionals.
  // Equal values pass: a bid of 5.00 with a budget of 5.00 is valid, 5.01 is not.
  if (onePriceInput_->amount() <= dayPriceInput_->amount()) return {};
  onePriceInput_->reset();
  dayPriceInput_->reset();
  return JingZhunEvent::BID_ABOVE_BUDGET;
}

void JingZhunView::uploadJingZhunHandler() {
  if (!takesChanges()) return;
  ReportLog::report(CarReportLogData::CAR_CREATE_JING_ZHUN_CLICK);
  if (const QString fault = judge(); !fault.isEmpty()) return showWarning(fault);
  ask(JingZhunEvent::UPLOAD_JING_ZHUN, wanted_.saving(terms()), Cover::BUSY, [this] {
    close();
  }).orElse([this](const Failure& failure) {
    offersVerification(failure, VerificationEvent::VERIFICATION_JINGZHUN);
    // judge() can pass and the model still refuse, because it merges in prices changed elsewhere.
    // Say 50 was loaded as the budget and the dealer raises only the bid, to 30. If the budget is
    // now 20, the merged terms fail, and this read brings the 20 into the form.
    if (failure.text == JingZhunEvent::BID_ABOVE_BUDGET)
      ask(JingZhunEvent::INIT_JING_ZHUN, ids().postID, Cover::NONE, [this](const CpcEntry& now) {
        catchUp(now);
      }).orElse([](const Failure&) {});
  });
}

// Shows prices that were changed elsewhere. Prices that the dealer has edited in this form stay.
void JingZhunView::catchUp(const CpcEntry& now) {
  suggest(now.bid, now.budget);
  ClickPromotionTerms stored = wanted_.stored();
  for (const auto& [row, amount, fen] : {std::tuple(onePriceInput_, &ClickPromotionTerms::bid, now.bid),
                                         std::tuple(dayPriceInput_, &ClickPromotionTerms::budget, now.budget)}) {
    // Compare before the next line overwrites the stored price. If 1.00 was loaded and the server
    // now has 1.50, an untouched 1.00 becomes 1.50. A typed 2.00 stays, and still counts as an
    // edit against the new 1.50. An invalid input has no amount, so it stays too.
    if (row->amount() == stored.*amount) row->setAmount(Money::fromFen(fen));
    stored.*amount = Money::fromFen(fen);
  }
  // The stored cities are unchanged, so the dealer's city edits still count as edits.
  wanted_ = stored;
}

// An invalid price becomes a default Money here, so run judge() before sending the result.
ClickPromotionTerms JingZhunView::terms() const {
  return {ids(), cityGroup_->ids(), onePriceInput_->amount().value_or(Money()),
          dayPriceInput_->amount().value_or(Money())};
}

}  // namespace velmora
