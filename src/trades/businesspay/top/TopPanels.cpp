/*
 * Contains the panels for pinning at once, by plan and free of charge. The common base builds the
 * summary, the agreement and the button, and each panel adds its own rows above them. A selection
 * updates the rows and the total, and choice() turns it into the data of an order. The plan panel
 * has no price of its own: it asks for one through a callback after each change and holds back the
 * order until updateTopMoney() delivers it.
 */
#include "businesspay/top/TopPanels.h"

#include "model/Settings.h"
#include "platform/DeviceLinks.h"
#include "screens/pickers/TriDateSpinnerComponent.h"
#include "ui/alerts/Hints.h"
#include "ui/component/CheckBox.h"
#include "ui/core/PopUpManager.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// In days, for the date pickers: the latest start of a plan, counted from today, and the shortest and the longest time
// from its start to its end.
constexpr int LATEST_START = 30, SHORTEST_PLAN = 6, LONGEST_PLAN = 90;
constexpr Style RULES_LINK{.color = 0x0FB3EA, .size = 30, .fontName = fonts::LIGHT};
constexpr Style TopItemListButtonLabelStyle{.color = 0xF0A422, .size = 30, .fontName = fonts::LIGHT};
constexpr Style TopItemListButtonStyle = buttonStyle(0xF5F2F0, 0xE0DBD7, TopItemListButtonLabelStyle, 0);

// `caption` may be a function or a pointer to a member, as std::invoke accepts both. The captions
// keep the order of the offers, so a picked index also fits the list of offers.
template <class Offer, class Caption>
QStringList captionsOf(const QList<Offer>& offers, Caption caption) {
  QStringList captions;
  for (const Offer& offer : offers) captions += std::invoke(caption, offer);
  return captions;
}

QString chanceOf(const TopOffers::Free& chance) {
  // Both values are filled in by one call, so a "%1" within the server's text would not be
  // replaced. Two hours and three chances give "2小时(3次)".
  return QString("%1小时(%2次)").arg(QString::number(chance.hour), chance.num);
}

}  // namespace

// `rows` is created before the inset, so rows that the derived constructors add later still appear
// above the summary.
TopPanel::TopPanel(const QString& topTips) : rows(*addColumn(*this)) {
  setPercentWidth(100);
  setGap(0);
  VGroup& inset = pay::addInset(*this);
  summary = inset.add<Label>(pay::MoneyTipsLabelStyle);
  tip = inset.add<Label>(styles::GrayLabel_28_wrap, topTips);
  for (const auto& line : {summary, tip}) line->setPercentWidth(100);
  addAgreement(inset);
}

void TopPanel::addAgreement(VGroup& inset) {
  const auto line = addLine(inset, pay::GAP);
  const auto box = line->add<CheckBox>(pay::TICK_BOX, "我已阅读并同意");
  // The box starts ticked, which matches the button being enabled. From then on the listener below
  // keeps the two in step.
  box->setSelected(true);
  line->add<Label>(RULES_LINK, "《置顶规则》")->addEventListener(TouchEvent::CLICK, [](EventObject&) {
    DeviceLinks::open(QUrl(Settings::instance().helpSite + "/mobile/static/pay/toprules.html"));
  });
  const auto button = addWideButton(inset, pay::CommitButton, "确认置顶", [this] { submit(); });
  button->tapGuardMs = LOOK_MS;
  box->addEventListener(EventObject::CHANGE,
                        [button, &box = *box](EventObject&) { button->setDisable(!box.selected()); });
}

// A panel that does not call this has no coupon row, so the other methods test couponRow_ before
// using it.
void TopPanel::addCouponRow(const QString& postId, ReqCouponInfoVO::Kind kind) {
  couponRow_ = rows.add<CouponOptionItemComponent>(ReqCouponInfoVO{postId, ReqCouponInfoVO::ADSOURCE_ZD, kind});
}

void TopPanel::couponUpdate(const ReqCouponInfoVO& purpose, const CouponChoice& choice) {
  if (couponRow_) couponRow_->couponUpdate(purpose, choice);
}

// An empty total means that it is still being calculated. The coupon row is told as well, so it
// does not keep working with an outdated price.
void TopPanel::showTotal(std::optional<Money> total) {
  price_ = total;
  if (couponRow_) couponRow_->setPrice(total);
  summary->setText(total ? "您设置的置顶总共花费" + total->text() + "元" : "正在计算费用…");
}

// The panel that pins a post at once

ImmediatePostTopView::ImmediatePostTopView(const Promoted& post, const QList<TopOffers::Immediate>& offers)
    : TopPanel(post.state.toptipmsg), listData(offers) {
  durationRow_ = rows.add<PostTopOptionItemComponent>("置顶时长", [this] {
    pay::offer(captionsOf(listData, [](const auto& offer) { return durationOf(offer.period); }),
               bound([this](int index) { select(index); }));
  });
  addCouponRow(post.id(), ReqCouponInfoVO::COUPONTYPE_LJZD);
  // Preselects the second offer if there is one. The list must not be empty;
  // PostTopCreateView::show() creates the panel only if there are offers.
  select(listData.size() > 1 ? 1 : 0);
}

QString ImmediatePostTopView::durationOf(int hours) {
  // A double, so that parts of a day are kept: 12 hours give "12小时", 24 give "1天" and 36 give
  // "1.5天".
  constexpr double DAY = 24;
  return hours < DAY ? QString("%1小时").arg(hours) : QString("%1天").arg(hours / DAY);
}

void ImmediatePostTopView::select(int index) {
  chosen_ = listData[index];
  durationRow_->setContent(durationOf(chosen_.period));
  showTotal(chosen_.price);
}

CreateTopDataVO ImmediatePostTopView::choice() const {
  // The duration goes along with the price because the model uses it to find the present price of
  // the same offer.
  return {.topType = IMMEDIATE_TOP, .setHour = chosen_.period, .totalMoney = chosen_.price, .coupons = coupons()};
}

// The panel that pins a post by a plan

PlanPostTopView::PlanPostTopView(const Promoted& post, const QList<TopOffers::Plan>& plans, bool isUpdateState,
                                 AskTotal getTopMoney)
    : TopPanel(post.state.toptipmsg), listData(plans), getTopMoney(std::move(getTopMoney)) {
  planRow_ = rows.add<PostTopOptionItemComponent>("置顶计划", [this] {
    pay::offer(captionsOf(listData, &TopOffers::Plan::value), bound([this](int index) { select(index); }),
               &TopItemListButtonStyle);
  });
  startRow_ = rows.add<PostTopOptionItemComponent>("开始日期", [this] {
    // The limits are calculated at each tap, so they stay right if the screen is open past
    // midnight.
    pickDay("开始日期", TimeShift::today().addDays(1), TimeShift::today().addDays(LATEST_START), plan_.start);
  });
  endRow_ = rows.add<PostTopOptionItemComponent>("结束日期", [this] {
    // The end depends on the chosen start: for a start on the 1st, the earliest end is the 7th.
    pickDay("结束日期", plan_.start.addDays(SHORTEST_PLAN), plan_.start.addDays(LONGEST_PLAN), plan_.end);
  });
  // A change of an existing plan takes no coupons.
  if (!isUpdateState) addCouponRow(post.id(), ReqCouponInfoVO::COUPONTYPE_JHZD);
  // Must come last, since it writes into the rows created above. It also requests the first total.
  select(0);
}

// `day` is written after this method has returned, when the merchant has picked a date. It must
// therefore refer to a field of the panel, not to a local variable.
void PlanPostTopView::pickDay(const QString& title, QDate first, QDate last, QDate& day) {
  const auto picker = std::make_shared<TriDateSpinnerComponent>();
  picker->addEventListener(EventObject::CHANGE, bound([this, &day, &picker = *picker](EventObject&) {
                             day = picker.selectedDate;
                             PopUpManager::getInstance().cleanPool();
                             planChanged();
                           }));
  picker->setTitle(title);
  picker->open(first, last, day);
}

void PlanPostTopView::select(int index) {
  plan_.key = listData[index].key;
  planRow_->setContent(listData[index].value);
  planChanged();
}

void PlanPostTopView::planChanged() {
  // The start is corrected first, since the earliest end is derived from it. If today is the 10th,
  // a plan from the 10th to the 12th becomes one from the 11th to the 17th.
  plan_.start = std::max(plan_.start, TimeShift::today().addDays(1));
  plan_.end = std::max(plan_.end, plan_.start.addDays(SHORTEST_PLAN));
  startRow_->setContent(plan_.start.toString(Qt::ISODate));
  endRow_->setContent(plan_.end.toString(Qt::ISODate));
  // Set before the total is requested, since updateTopMoney() clears it again.
  awaitsTotal_ = true;
  showTotal(std::nullopt);
  getTopMoney(plan_);
}

void PlanPostTopView::updateTopMoney(std::optional<Money> total) {
  awaitsTotal_ = false;
  showTotal(total);
  // Has to follow showTotal(), which would otherwise leave the text saying that the total is still
  // being calculated.
  if (!total) summary->setText("费用获取失败，点击确认置顶重试");
}

CreateTopDataVO PlanPostTopView::choice() const {
  return {.topType = PLAN_TOP, .plan = plan_, .totalMoney = price().value_or(Money()), .coupons = coupons()};
}

// Sends the order only if the merchant has seen its price.
void PlanPostTopView::submit() {
  if (price()) return TopPanel::submit();
  // While a request is running, a tap only gives a hint. After a failure it requests the total
  // again, and the merchant has to tap once more to order.
  awaitsTotal_ ? showWarning("正在计算费用，请稍后") : planChanged();
}

// The panel that pins a post free of charge

FreePostTopView::FreePostTopView(const QList<TopOffers::Free>& chances) : TopPanel({}), listData(chances) {
  chanceRow_ = rows.add<PostTopOptionItemComponent>(
      "置顶时长", [this] { pay::offer(captionsOf(listData, chanceOf), bound([this](int index) { select(index); })); });
  select(0);
}

void FreePostTopView::select(int index) {
  // There is no total to show, so the summary tells the number of chances instead.
  const TopOffers::Free& chance = listData[index];
  hours_ = chance.hour;
  chanceRow_->setContent(chanceOf(chance));
  summary->setText("获得" + chance.num + "次免费置顶机会！");
  const QString deadline = TimeShift::getTimeByFormat("YYYY年MM月DD日 HH时NN分", chance.posttime);
  // Without a deadline the tip is emptied, which also removes the text of a chance selected
  // earlier.
  tip->setText(chance.posttime > 0 ? "请在" + deadline + "前使用" : "");
}

}  // namespace velmora
