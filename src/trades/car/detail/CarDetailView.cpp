/*
 * Shows a post and keeps its rows in step with changes made here or elsewhere. Requests go out
 * through ask(), and news about posts comes back as broadcasts, which followPost() filters by id
 * and writes into `carInfo`. The push switch can run ahead of the stored `pushStatus` while the
 * dealer decides or a request is under way; showPushStatus() brings it back to the stored value.
 */
#include "car/detail/CarDetailView.h"

#include "car/Reports.h"
#include "car/detail/CarDetailViewModel.h"
#include "events/PostingEvents.h"
#include "model/CarWorkbenchData.h"
#include "platform/DeviceLinks.h"
#include "screens/batch/PushDays.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr char SHARE_BTN_CLICK_CAR[] = "shareBtn_click_car";

void reloadCarList() {
  Framework::getInstance().broadcast(CarListEvent::BACK_TO_LIST_FROM_DETAILVIEW);
}

}  // namespace

// The base class is constructed before `carInfo`, so the title is read before `post` is moved
// from. addRows() must come before showPushStatus(), which needs the switch.
CarDetailView::CarDetailView(OwnCar post) : PostDetailScreen("车源详情", post->title), carInfo(std::move(post)) {
  addRows();
  followPost();
  showPushStatus();
  // The header's back button also reloads the dealer's list of posts. The device's back key does not.
  headerBar->returnBtn->addEventListener(TouchEvent::CLICK, [](EventObject&) { reloadCarList(); });
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) { askStanding(); });
  PopUpManager::getInstance().addEventListener(EventObject::CLOSE, listener(this, &CarDetailView::onPopUpClosed));
}

void CarDetailView::addRows() {
  const auto promotions = addBlock();
  // Without this offer `pushRow_` stays null, so methods that also run without a tap on the switch
  // must check it. switchPush() and changePush() start from the switch itself and need no check.
  if (CarWorkbenchData::getInstance().offersPush())
    pushRow_ = promotions->add<DetailSwitchRow>("优先推送", [this](bool on) { switchPush(on); });
  addRefreshRow(*promotions, "刷新车源", [this] { refresh(); });
  jingzhunGroup_ = promotions->add<DetailEntryRow>("精准推广", [this] { openClickPromotion(); });
  addShareRow("分享车源", "carPostDetailShareIcon", [this] { share(); });
  addButton(views::LogoutButtonStyle, "删除车源", [this] { remove(); });
  addAction("修改", [this] { edit(); });
}

// Showing the post's push status, promotion status and title

void CarDetailView::followPost() {
  // The only place in this class that writes `pushStatus`. The pushes left are counted again,
  // because a change of status can alter them.
  hear(CarListEvent::PUSH_STATUS_CHANGED, [this](const QString& id, bool isPushed) {
    if (id != carInfo->postID) return;
    carInfo->pushStatus = isPushed;
    showPushStatus();
    countPushes();
  });
  hear(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, [this](const QString& id, ClickPromotionStatus status) {
    if (id == carInfo->postID) showClickPromotionStatus(status);
  });
  // The screen closes on this broadcast and not in remove(), so it also closes if the post was
  // deleted from elsewhere.
  hear(CarListEvent::POST_DELETED, [this](const QString& id) {
    if (id != carInfo->postID) return;
    close();
    reloadCarList();
  });
  hear(IMEvent::UPDATE_CAR_POST_VIEW, [this](const QString& id, const QString& title) {
    if (id == carInfo->postID) setPostTitle(carInfo->title = title);
  });
}

void CarDetailView::askStanding() {
  showPushStatus();
  countPushes();
  // The answer is broadcast instead of shown directly: it reaches this screen through
  // followPost(), and other listeners learn the same status.
  ask(CarDetailEvent::QUERY_JINGZHUN_STATES, carInfo->postID, Cover::NONE, [this](ClickPromotionStatus status) {
    Framework::getInstance().broadcast(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, carInfo->postID, status);
  }).orElse([](const Failure&) {});  // ignored: the row keeps the status that it shows
  ask(CarDetailEvent::GET_PICTURE, carInfo->postID, Cover::NONE, [this](const QString& address) {
    postPicUrl_ = address;
  }).orElse([](const Failure&) {});  // ignored: a post can also be shared without a picture
  ask(CarDetailEvent::LOAD_MONEY).orSay("信息加载失败");
}

void CarDetailView::countPushes() {
  if (!pushRow_) return;
  // After a failure `pushesLeft_` keeps its former value, or stays nullopt if there was none.
  ask(CarListEvent::GET_PUSHES_LEFT, {}, Cover::NONE, [this](int left) {
    pushesLeft_ = left;
  }).orElse([](const Failure&) {});
}

void CarDetailView::showClickPromotionStatus(ClickPromotionStatus status) {
  using enum ClickPromotionStatus;
  carInfo->jingzhunStatus = status;
  jingzhunGroup_->state->setText(status == IN_USE ? "使用中" : status == PAUSED ? "暂停中" : "未使用");
}

void CarDetailView::showPushStatus() {
  if (pushRow_) pushRow_->setOn(carInfo->pushStatus);
}

// The switch for priority push

void CarDetailView::switchPush(bool on) {
  ReportLog::report(ReportLogData::CAR_PUSH_OPERATE);
  // The question returns before the dealer answers, so the switch goes off first. If the dealer
  // cancels, onPopUpClosed() turns it on again.
  if (!on) {
    AlertView::ask("确定要取消推送？信息将不在前台列表页展示",
                   bound([this] { changePush(CarPostChange::UN_PUSH_INFO_EVENT, carInfo->post()); }));
    return pushRow_->setOn(false);
  }
  // Undoes the tap's movement first, so that the switch is right if the warning ends the method
  // here.
  showPushStatus();
  // An unknown count does not stop the dealer: nullopt == 0 is false, so only a known 0 leads to
  // the warning.
  if (pushesLeft_ == 0) return showWarning("您的优先推送已用尽，请在电脑上操作");
  choosePushDays(bound([this](int days) {
                   changePush(CarPostChange::PUSH_INFO_EVENT, {carInfo->post(), days});
                 }),
                 /*closesOnTapBeside=*/false);
  pushRow_->setOn(true);
}

template <class Asked>
void CarDetailView::changePush(const Change<Asked, QString>& change, const Asked& data) {
  // The type of the data tells the direction: MemberPush, with its days, means on, and the bare
  // post means off. The switch is set again here, as the closing pop-up may have reset it.
  pushRow_->setOn(std::is_same_v<Asked, MemberPush>);
  ask(change, data).orElse([this](const Failure&) { showPushStatus(); });
}

void CarDetailView::onPopUpClosed(EventObject&) {
  // While a request is under way the switch shows the value that was asked for, so the stored
  // status must not replace it yet.
  if (!busy()) showPushStatus();
}

// Refreshing and deleting the post

void CarDetailView::refresh() {
  using namespace CarDetailEvent;
  ReportLog::report(ReportLogData::CAR_REFRESH_OPERATE);
  // Both refusals come before any request, so a promoted or pushed post never gets as far as the
  // question about the price.
  if (carInfo->jingzhunStatus != ClickPromotionStatus::NOT_USED)
    return showWarning("词条信息正在进行精准推广，不能刷新。");
  if (carInfo->pushStatus) return showWarning("正在进行优先推送的帖子不能进行刷新操作");
  ask(GET_FREE_REFRESH_COUNT, carInfo->postID, Cover::BUSY, [this](quint32 left) {
    // With 2 free refreshes left the question says that it is free; with 0 it names the price of
    // 2.0 yuan. `isFree` is sent along, so the request matches the question that the dealer
    // confirmed.
    const bool isFree = left > 0;
    const QString question = isFree ? "本次刷新免费，确定要刷新吗？" : "本次刷新需要扣除推广现金2.0元，是否确定刷新？";
    AlertView::ask(question, bound([=, this] {
                     ask(CarPostChange::REFRESH_INFO_EVENT, CarRefresh{carInfo->post(), isFree});
                   }));
  });
}

void CarDetailView::remove() {
  ReportLog::report(ReportLogData::CAR_INFO_DEL);
  if (carInfo->pushStatus) return showWarning("正在进行优先推送的帖子不能进行删除操作");
  AlertView::ask("确定要删除？", bound([this] {
                   ask(MemberPostChange::DELETE, carInfo->post(), Cover::BUSY, [] {
                     showSuccess("删除成功");
                   }).withoutSuccessHint();
                 }));
}

// Opening other screens

void CarDetailView::openPage() {
  ReportLog::report(ReportLogData::CAR_INFO_CLICK);
  // A post without an address opens nothing, though the tap is still reported.
  if (!carInfo->infoUrl.isEmpty()) DeviceLinks::open(QUrl(carInfo->infoUrl));
}

// Reads the promotion status, and then opens the promotion's screen. A busy cover blocks taps until then: otherwise the
// question after a tap on "delete" could appear above the new screen.
void CarDetailView::openClickPromotion() {
  ask(CarDetailEvent::JINGZHUN_INFO_EVENT, carInfo->postID, Cover::BUSY, [this](ClickPromotionStatus status) {
    showClickPromotionStatus(status);
    Framework::getInstance().broadcast(CarPostEvent::SHOW_JING_ZHUN_VIEW, carInfo);
  }).orElse([](const Failure&) {});
}

void CarDetailView::share() {
  ReportLog::report(SHARE_BTN_CLICK_CAR);
  // `postPicUrl_` is still empty if the picture's address has not arrived; the post is then
  // offered without it.
  ShareCom::offer(
      {.title = "我为大家推荐", .imageSource = postPicUrl_, .dis = carInfo->title, .disLink = carInfo->infoUrl});
}

void CarDetailView::edit() {
  ReportLog::report(ReportLogData::CAR_VIP_UPDATE_POST_CLICK);
  // Sends only the id. A changed title comes back through UPDATE_CAR_POST_VIEW.
  Framework::getInstance().broadcast(IMEvent::SHOW_CAR_UPDATE_VIEW, carInfo->postID);
}

}  // namespace velmora
