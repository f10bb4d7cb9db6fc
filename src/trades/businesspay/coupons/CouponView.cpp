/*
 * Lets the merchant tick coupons or add one by its code, and broadcasts the ticked ones as a
 * CouponChoice. Each tick goes through tick(), which changes both the list's record and the set of
 * codes that decides whether the submit button is enabled. confirm() reads the records instead,
 * since they also hold the values, and therefore needs a loaded list. A typed code is sent as an
 * ADD_COUPON change, whose answer arrives in added().
 */
#include "businesspay/coupons/CouponView.h"

#include "businesspay/parts/PayRows.h"
#include "runtime/UserInput.h"
#include "ui/alerts/Hints.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

constexpr double CODE_HEIGHT = 76, ADD_WIDTH = 140;

}  // namespace

CouponView::CouponView(const ReqCouponInfoVO& purpose, const CouponChoice& defaultcoupon)
    : Screen("使用优惠劵"), reqCouponInfo(purpose), hadCoupons_(!defaultcoupon.codes.empty()) {
  body->setBackgroundColor(pay::PAPER);
  const auto column = addColumn(*body);
  column->setPercentHeight(100);
  addCodeBar(pay::addInset(*column));

  const auto frame = column->add<Group>();
  frame->fillParent();
  // The list does not load at once but when setFilter() is called below, so that onTap and onPage
  // are in place before a page arrives.
  couponList = frame->add<PagedList<CouponRenderer, ReqCouponInfoVO>>(
      CouponEvent::GET_COUPON_LIST, Paging{.empty = "暂无可用的优惠劵", .loadsAtOnce = false});
  couponList->onTap = [this](const auto& coupon) { tick(coupon->couponCode, !coupon->selected); };
  couponList->onPage = [this](const auto&) { hasList_ = true; };
  couponList->setFilter(purpose);

  submitButton = addWideButton(pay::addInset(*column), pay::CommitButton, "确定", [this] { confirm(); });
  submitButton->setDisable(!hadCoupons_);
  for (const QString& code : defaultcoupon.codes) tick(code, true);
  hear(CouponEvent::ADD_COUPON, [this](const TypedCoupon& typed, const std::shared_ptr<RespCouponInfoVO>& coupon) {
    // The answer may belong to another purchase, whose coupon must not get into this list.
    if (typed.purpose == reqCouponInfo) added(typed.couponCode, coupon);
  });
}

void CouponView::addCodeBar(VGroup& inset) {
  const auto bar = addLine(inset, pay::SECTION_GAP);
  couponCode = bar->add<TextInput>(pay::FIELD, "请输入优惠劵密码");
  couponCode->fillWidth(CODE_HEIGHT);
  couponCode->setPaddingLeft(pay::SECTION_GAP);
  const auto button = bar->add<Button>(pay::CommitButton, "添加");
  button->setSize(ADD_WIDTH, CODE_HEIGHT);
  button->addEventListener(TouchEvent::CLICK, [this](EventObject&) { addCoupon(); });
}

// Until the list has loaded, the merchant's choice cannot be confirmed: coupons that they had chosen earlier would be
// lost.
bool CouponView::lacksList() const {
  if (!hasList_) showWarning(couponList->notice().isEmpty() ? "正在加载，请稍后" : couponList->notice());
  return !hasList_;
}

void CouponView::addCoupon() {
  // Only an empty field counts as a second tap, so another code that is typed and sent quickly
  // still goes out.
  const bool isSecondTap = couponCode->text().isEmpty() && Clock::instance().ticks() - addedAt_ < REACTION_MS;
  if (isSecondTap) return;  // the first tap has added the coupon and emptied the field
  ask(CouponEvent::ADD_COUPON, TypedCoupon{reqCouponInfo, couponCode->text()}).withoutSuccessHint();
}

void CouponView::added(const QString& typed, const std::shared_ptr<RespCouponInfoVO>& coupon) {
  if (hasList_ && couponList->find(coupon->couponCode)) return showWarning("列表中已存在该优惠劵");
  // If the merchant has typed something else while the request was running, it stays in the field.
  if (couponCode->text() == typed) couponCode->setText({});
  addedAt_ = Clock::instance().ticks();
  if (!hasList_) {
    tick(coupon->couponCode, true);
    // Requests the list again, because an answer to the earlier request might not contain the new
    // coupon yet.
    return couponList->setFilter(reqCouponInfo);
  }
  couponList->prepend(coupon);
  if (busy()) couponList->list->list->scrollTo(0);
  tick(coupon->couponCode, true);
}

void CouponView::tick(const QString& code, bool ticked) {
  couponList->choose(code, [ticked](RespCouponInfoVO& coupon) { coupon.selected = ticked; });
  ticked ? void(selectedCoupons.insert(code)) : void(selectedCoupons.remove(code));
  // If the merchant came with coupons, the button stays enabled without any tick, so that they can
  // confirm an empty choice and so give the coupons up.
  submitButton->setDisable(!hadCoupons_ && selectedCoupons.empty());
}

void CouponView::confirm() {
  if (lacksList()) return;
  CouponChoice choice;
  // Only coupons in the loaded list are used, so an earlier one that the server no longer returns
  // drops out of the choice.
  for (const auto& coupon : couponList->records())
    if (coupon->selected) choice.add(*coupon);
  Framework::getInstance().broadcast(CouponEvent::USE_COUPON, reqCouponInfo, choice);
  close();
}

}  // namespace velmora
