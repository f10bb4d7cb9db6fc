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

IntelligentView::IntelligentView(const Promoted& post)
    : Keeping("智能推广", post, IntelligentEvent::INTELLIGENT_COMMIT) {
  ask(IntelligentEvent::REQ_INTELLIGENTINFO, post, Cover::LOADING, [this](const IntelligentEntry& entry) {
    intelligendata = entry;
    addState();
    addForm();
    addPhoto();
    if (entry.offersCoupons) addCoupons();
    addWideButton(pay::addInset(*column), pay::CommitButton, entry.isNew() ? "马上推广" : "完成修改",
                  [this] { submit(); });
    bringBack(takeKept("smart_" + this->post.id()));
  });
}

// An empty text stands for what he has left alone.
QStringList IntelligentView::unsaved() const {
  const IntelligentEntry& known = edited_.stored();
  const IntelligentEntry now = written();
  const auto text = [](const QString& now, const QString& stored) { return now == stored ? QString() : now; };
  const auto target = [](const QList<PromotionTarget>& now, const QList<PromotionTarget>& stored) {
    const auto chosen = std::ranges::find_if(now, &PromotionTarget::isUse);
    return now == stored || chosen == now.end() ? QString() : chosen->id;
  };
  return QStringList{text(now.bid.text, known.bid.text), text(now.budget.text, known.budget.text),
                     target(now.cateList, known.cateList), target(now.localList, known.localList),
                     text(now.picUrl, known.picUrl)} +
         (inCoupon ? inCoupon->choice().codes : QStringList());
}

void IntelligentView::bringBack(const QStringList& kept) {
  if (kept.size() < 5) return;
  if (!kept[0].isEmpty()) onePriceInput->write(kept[0]);
  if (!kept[1].isEmpty()) dayBudgetInput->write(kept[1]);
  cateButtonGroup->choose(kept[2]);
  loacalButtonGroup->choose(kept[3]);
  if (inCoupon) inCoupon->tickAgain(kept.mid(5));
  if (kept[4].isEmpty()) return;
  photo_->images->setItems({});
  const QUrl file(kept[4]);
  if (!file.isLocalFile()) return photo_->addStoredPhoto(kept[4], sharePictureOf(kept[4]));
  photo_->setVOsByLocalUrl({file.toLocalFile()});
  photoController_->onAdded();
}

void IntelligentView::addState() {
  VGroup& section = *addBlock();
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

// Who does not know whether it runs is shown that it does: it may cost money.
void IntelligentView::onSwitch() {
  const bool wanted = intelligentstate->selected();
  if (std::exchange(isOn_, wanted) == wanted) return;
  ask(IntelligentEvent::INTELLIGENT_STATE_SUBMIT, PromotionSwitch{post, intelligendata.subscribeId, wanted})
      .orElse([this, wanted](const Failure& failure) { showSwitch(!wanted || failure.code == ResultCode::TIMEOUT); });
}

void IntelligentView::showSwitch(bool isOn) {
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
    uploadWatch_ = photo.upload.addNotifier([&photo] {
      if (photo.hasFailed()) tellEnd(UPLOAD_FAILED, false);
    });
  };
}

void IntelligentView::addCoupons() {
  const ReqCouponInfoVO own{post.id(), ReqCouponInfoVO::ADSOURCE_ZN, ReqCouponInfoVO::COUPONTYPE_ZN,
                            intelligendata.cateId, intelligendata.localId};
  inCoupon = column->add<CouponOptionItemComponent>(own);
  if (!intelligendata.couponDesc.isEmpty()) inCoupon->setTitle(intelligendata.couponDesc);
  hear(CouponEvent::USE_COUPON,
       [this](const ReqCouponInfoVO& purpose, const CouponChoice& choice) { inCoupon->couponUpdate(purpose, choice); });
  // They are spent, should the form stay.
  hear(IntelligentEvent::INTELLIGENT_COMMIT, [this, own](const QString& id) {
    if (id == post.id() && inCoupon->choice() == sentCoupons_) inCoupon->couponUpdate(own, {});
  });
}

void IntelligentView::submit() {
  for (const auto check : {&IntelligentView::checkAmounts, &IntelligentView::checkPhoto})
    if (const QString complaint = (this->*check)(); !complaint.isEmpty()) return showWarning(complaint);
  const IntelligentEntry sent = written(), former = std::exchange(intelligendata, sent);
  if (inCoupon) sentCoupons_ = inCoupon->choice();
  // What the server refuses is not to be had from this form.
  ask(IntelligentEvent::INTELLIGENT_INFO_SUBMIT, IntelligentOrder{post, edited_.saving(sent), sentCoupons_.codes},
      Cover::BUSY,
      [this, sent] {
        edited_.saved(sent);
        if (!isEdited()) close();
      })
      .orElse([this, former](const Failure& failure) {
        if (failure.code != ResultCode::TIMEOUT) {  // what was not taken is still his to lose
          intelligendata = former;
          sentCoupons_ = {};
        }
        if (failure.code == ResultCode::FAIL_OTHER_SERVER && !failure.text.isEmpty()) return closeUndone();
        if (failure.text == IntelligentEvent::BID_ABOVE_BUDGET)
          ask(IntelligentEvent::REQ_INTELLIGENTINFO, post, Cover::NONE, [this](const auto& now) {
            catchUp(now);
          }).orElse([](const Failure&) {});
      });
}

// He has changed them elsewhere. What he has typed here stays.
void IntelligentView::catchUp(const IntelligentEntry& now) {
  for (const auto& [row, amount] :
       {std::pair(onePriceInput, &IntelligentEntry::bid), std::pair(dayBudgetInput, &IntelligentEntry::budget)}) {
    if (row->text() == (intelligendata.*amount).text) row->show(now.*amount);
    intelligendata.*amount = now.*amount;
  }
  edited_ = intelligendata;
}

bool IntelligentView::isEdited() const {
  if (!onePriceInput) return false;
  const bool hasNewCoupons = inCoupon && !inCoupon->choice().codes.isEmpty() && inCoupon->choice() != sentCoupons_;
  return hasNewCoupons || written() != intelligendata;
}

IntelligentEntry IntelligentView::written() const {
  IntelligentEntry entry = intelligendata;
  entry.bid.text = onePriceInput->text();
  entry.budget.text = dayBudgetInput->text();
  entry.cateList = cateButtonGroup->targets();
  entry.localList = loacalButtonGroup->targets();
  entry.picUrl = picture();
  return entry;
}

// Its path on the site, or its file until it has one. What cannot be read is no picture.
QString IntelligentView::picture() const {
  const auto photo = photo_->images->find([](const ImageCubeVO& one) { return !one.isPlus; });
  if (!photo || photo->compressedState == ImageCubeVO::FAIL) return {};
  return photo->serverUrl.isEmpty() ? QUrl::fromLocalFile(photo->localFile).toString() : photo->serverUrl;
}

QString IntelligentView::checkAmounts() {
  const std::array rows{onePriceInput, dayBudgetInput};
  for (const auto& row : rows) {
    const QString complaint = row->complaint();
    if (complaint.isEmpty()) continue;
    row->recover();
    return complaint;
  }
  const bool fits = onePriceInput->value() <= dayBudgetInput->value();
  for (const auto& row : rows) fits ? row->accept() : row->recover();
  return fits ? "" : IntelligentEvent::BID_ABOVE_BUDGET;
}

QString IntelligentView::checkPhoto() {
  const auto photo = photo_->images->find([](const ImageCubeVO& one) { return !one.isPlus; });
  if (!photo) return "请上传图片！";
  if (photo->hasFailed()) return UPLOAD_FAILED;
  return photo->serverUrl.isEmpty() ? "正在处理图片，请稍后！" : "";
}

}  // namespace velmora
