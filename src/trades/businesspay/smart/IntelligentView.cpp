/*
 * Builds the form once the promotion has been read. From then on intelligendata holds the server's
 * values, the rows hold what the merchant enters, and edited_ relates the two for the order.
 * submit() checks the rows, gathers them with written() and sends the order. If another order for
 * the post succeeds meanwhile, readAmounts() and catchUp() can renew the unedited amounts. The
 * switch goes its own way: onSwitch() sends a request at once, and showSwitch() shows the outcome.
 */
#include "businesspay/smart/IntelligentView.h"

#include "businesspay/coupons/CouponOptionItemComponent.h"
#include "businesspay/smart/IntelligentRows.h"
#include "forms/publication/PublishedPost.h"
#include "model/UserInfo.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

constexpr int PICTURE_PIXELS = 1024;
constexpr char UPLOAD_FAILED[] = "很抱歉您的图片上传失败，请再次尝试";

}  // namespace

IntelligentView::IntelligentView(const Promoted& post) : PromotionScreen("智能推广", post) {
  // Until the answer arrives, the pointers to the rows and the photo are null, so listeners that
  // use them are added only in this callback.
  ask(IntelligentEvent::REQ_INTELLIGENTINFO, post, Cover::BUSY, [this](const IntelligentEntry& entry) {
    intelligendata = entry;
    addState();
    addForm();
    addPhoto();
    if (entry.offersCoupons) addCoupons();
    // An earlier order for this post may succeed while the form is open. Then show its bid and budget: this form leaves
    // unedited amounts as they are at the server, and the merchant must see what they pay.
    hear(IntelligentEvent::INTELLIGENT_INFO_SUBMIT, [this](const IntelligentOrder& taken, const QString&) {
      if (taken.post.id() == this->post.id() && edited_.edited() == edited_.stored()) readAmounts();
    });
    addWideButton(pay::addInset(*column), pay::CommitButton, entry.isNew() ? "马上推广" : "完成修改", [this] {
      submit();
    })->tapGuardMs = LOOK_MS;
  });
}

void IntelligentView::addState() {
  VGroup& section = *addBlock();
  // For a new promotion intelligentstate stays null, so code that uses it must be reachable only
  // from this branch.
  if (!intelligendata.isNew()) {
    intelligentstate = section.add<PayRow>("推广开关")->line->add<ToggleSwitch>();
    showSwitch(intelligendata.isOn);
    intelligentstate->addEventListener(EventObject::CHANGE, [this](EventObject&) { onSwitch(); });
    hear(IntelligentEvent::INTELLIGENT_STATE_SETTLED, [this](const QString& id, bool isOn) {
      if (id == post.id()) showSwitch(isOn);
    });
  }
  if (!intelligendata.advtDesc.isEmpty()) pay::addNote(section, intelligendata.advtDesc);
}

void IntelligentView::onSwitch() {
  const bool wanted = intelligentstate->selected();
  if (std::exchange(isOn_, wanted) == wanted) return;
  ask(IntelligentEvent::INTELLIGENT_STATE_SUBMIT, PromotionSwitch{post, intelligendata.subscribeId, wanted})
      .orElse([this](const Failure& failure) {
        // After a timeout the promotion may be running and costing money, so it is shown as on.
        // After a refusal, INTELLIGENT_STATE_SETTLED brings back the former state.
        if (failure.code == ResultCode::TIMEOUT) showSwitch(true);
      });
}

void IntelligentView::showSwitch(bool isOn) {
  // Must come before setSelected(): if that raises a CHANGE event, onSwitch() then finds no
  // difference and sends no request.
  isOn_ = isOn;
  intelligentstate->setSelected(isOn);
}

void IntelligentView::addForm() {
  VGroup& form = *addBlock();
  const auto own = [this](int id) { return intelligendata.isNew() ? std::optional(id) : std::nullopt; };
  onePriceInput = form.add<AmountRow>("单次点击出价", intelligendata.bid, "出价", "出价");
  dayBudgetInput = form.add<AmountRow>("每日预算", intelligendata.budget, "预算", "每日预算");
  cateButtonGroup = form.add<TargetRow>("推广类别", intelligendata.cateList, own(intelligendata.cateId), "个类别");
  loacalButtonGroup = form.add<TargetRow>("推广城市", intelligendata.localList, own(intelligendata.localId), "个城市");
  // For a new promotion, the rows may have ticked the post's own category and city. Take this over
  // before edited_ is set, or these ticks would look like edits by the merchant.
  intelligendata.cateList = cateButtonGroup->targets();
  intelligendata.localList = loacalButtonGroup->targets();
  edited_ = intelligendata;
}

void IntelligentView::addPhoto() {
  VGroup& section = *addBlock();
  section.add<PayRow>("推广图片（必须上传）");
  photo_ = section.add<PostTakePhoto>(1);
  if (!intelligendata.picUrl.isEmpty())
    photo_->addStoredPhoto(intelligendata.picUrl, sharePictureOf(intelligendata.picUrl));
  photoController_.emplace(photo_, PhotoRules{.uid = UserInfo::getInstance().selfUid,
                                              .mostPixels = PICTURE_PIXELS,
                                              .uploadAtOnce = true,
                                              .uploader = [] { return std::make_shared<ImageUpload3>(); }});
  photoController_->onAdded = [this] {
    ImageCubeVO& photo = *photo_->images->at(0);
    // The watch ends when its QPropertyNotifier is destroyed or replaced. It is therefore kept in
    // a member, and adding a new photo ends the watch on the former one.
    uploadWatch_ = photo.upload.addNotifier([&photo] {
      if (photo.hasFailed()) showPassingHint(UPLOAD_FAILED, false);
    });
  };
}

void IntelligentView::addCoupons() {
  const ReqCouponInfoVO own{post.id(), ReqCouponInfoVO::ADSOURCE_ZN, ReqCouponInfoVO::COUPONTYPE_ZN,
                            intelligendata.cateId, intelligendata.localId};
  inCoupon = column->add<CouponOptionItemComponent>(own);
  if (!intelligendata.couponDesc.isEmpty()) inCoupon->setTitle(intelligendata.couponDesc);
  hear(CouponEvent::USE_COUPON,
       [this](const ReqCouponInfoVO& purpose, const CouponChoice& choice) { useCoupons(purpose, choice); });
  hear(IntelligentEvent::INTELLIGENT_INFO_SUBMIT, [this, own](const IntelligentOrder& taken, const QString&) {
    spentCoupons_ += taken.couponCodes;
    // Tests the current choice again, now that its coupons may have been spent.
    useCoupons(own, inCoupon->choice());
  });
}

// Drops the choice if one of its coupons has been spent, for example while the coupon screen was open.
void IntelligentView::useCoupons(const ReqCouponInfoVO& purpose, const CouponChoice& choice) {
  const auto isSpent = [this](const QString& code) { return spentCoupons_.contains(code); };
  inCoupon->couponUpdate(purpose, std::ranges::any_of(choice.codes, isSpent) ? CouponChoice() : choice);
}

void IntelligentView::submit() {
  // The photo check must pass before written() runs, since that dereferences photo().
  for (const auto check : {&IntelligentView::checkAmounts, &IntelligentView::checkPhoto})
    if (const QString complaint = (this->*check)(); !complaint.isEmpty()) return showWarning(complaint);
  const QStringList coupons = inCoupon ? inCoupon->choice().codes : QStringList();
  ask(IntelligentEvent::INTELLIGENT_INFO_SUBMIT, IntelligentOrder{post, edited_.saving(written()), coupons},
      Cover::BUSY, [this] { close(); })
      .orElse([this](const Failure& failure) {
        // If the server has given a reason for its refusal, close the form: the merchant can rarely solve the problem
        // there. After any other failure, the form stays open.
        if (failure.code == ResultCode::FAIL_OTHER_SERVER && !failure.text.isEmpty()) return close();
        // commit() also counts amounts changed at the server. Suppose the form shows a budget of
        // 50, another order has lowered it to 5, and the merchant enters a bid of 8:
        // checkAmounts() passes, but the order is refused. Reading again shows the 5 and keeps the
        // 8.
        if (failure.text == IntelligentEvent::BID_ABOVE_BUDGET) readAmounts();
      });
}

void IntelligentView::readAmounts() {
  ask(IntelligentEvent::REQ_INTELLIGENTINFO, post, Cover::NONE, [this](const auto& now) {
    catchUp(now);
  }).orElse([](const Failure&) {});
}

// Shows the bid and the budget of `now`, except for an amount that the merchant has edited here.
void IntelligentView::catchUp(const IntelligentEntry& now) {
  for (const auto& [row, amount] :
       {std::pair(onePriceInput, &IntelligentEntry::bid), std::pair(dayBudgetInput, &IntelligentEntry::budget)}) {
    // Compares with the old amount, so it must precede the assignment below. An edited amount
    // stays in its row and is from then on compared with the new one.
    if (row->text() == (intelligendata.*amount).text) row->show(now.*amount);
    intelligendata.*amount = now.*amount;
  }
  edited_ = intelligendata;
}

IntelligentEntry IntelligentView::written() const {
  IntelligentEntry entry = intelligendata;
  entry.bid.text = onePriceInput->text();
  entry.budget.text = dayBudgetInput->text();
  entry.cateList = cateButtonGroup->targets();
  entry.localList = loacalButtonGroup->targets();
  entry.picUrl = photo()->serverUrl;
  return entry;
}

std::shared_ptr<ImageCubeVO> IntelligentView::photo() const {
  return photo_->images->find([](const ImageCubeVO& one) { return !one.isPlus; });
}

QString IntelligentView::checkAmounts() {
  const std::array rows{onePriceInput, dayBudgetInput};
  for (const auto& row : rows) {
    const QString complaint = row->complaint();
    if (complaint.isEmpty()) continue;
    row->recover();
    return complaint;
  }
  // Both values exist here, since complaint() rejects text without one. The bid may equal the
  // budget. If it is higher, both rows return to their last accepted amounts: with 2 and 50
  // accepted, a typed bid of 60 brings back 2 and 50.
  const bool fits = onePriceInput->value() <= dayBudgetInput->value();
  for (const auto& row : rows) fits ? row->accept() : row->recover();
  return fits ? "" : IntelligentEvent::BID_ABOVE_BUDGET;
}

QString IntelligentView::checkPhoto() {
  const auto photo = this->photo();
  if (!photo) return "请上传图片！";
  // Tested before the empty serverUrl, or a failed upload without one would be reported as still
  // in progress.
  if (photo->hasFailed()) return UPLOAD_FAILED;
  return photo->serverUrl.isEmpty() ? "正在处理图片，请稍后！" : "";
}

}  // namespace velmora
