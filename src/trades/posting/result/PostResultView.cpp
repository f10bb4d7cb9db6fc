/*
 * Shows that a post was published and offers the next steps: sharing it and, for a member's post,
 * pushing it. A tap on the push row opens either the choice of days or the question about
 * cancelling, depending on the switch. Both lead to ask() with a change for this post. The switch
 * is set only by the listener for ended changes, so it follows the result and not the tap.
 */
#include "posting/result/PostResultView.h"

#include "forms/publication/PublicationTypeData.h"
#include "model/VipBrokerData.h"
#include "posting/PostRoads.h"
#include "posting/Reports.h"
#include "posting/SignRow.h"
#include "screens/Columns.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/CentredText.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

constexpr Style GOOD_NEWS = centredText({.color = 0x40352D, .size = 34, .lineHeight = 54});
constexpr double NEWS_PADDING = 64, NEWS_GAP = 28;
constexpr QRgb RESULT_GROUND = 0xF5F1EB;

void addGoodNews(VGroup& column) {
  const auto news = addColumn(column, NEWS_GAP);
  news->setPadding(0, NEWS_PADDING);
  news->setHorizontalAlign(BoxLayout::MIDDLE);
  news->add<BitmapImage>("resource3_0/post/published.png");
  news->add<Label>(GOOD_NEWS, "发布成功\n想成交快，就分享给客户！")->setPercentWidth(100);
}

}  // namespace

// `post` must not be null: it is copied here, so later changes to the caller's object don't reach
// this screen.
PostResultView::PostResultView(const std::shared_ptr<PublishedPost>& post, int cateID)
    : Screen("发布结果"), post_(*post), cateID_(cateID) {
  body->setBackgroundColor(RESULT_GROUND);
  const auto column = addScrollingColumn(*body);
  addGoodNews(*column);
  // The push row exists only for a VIP post. For others, `pushed_` is never added to the screen.
  if (post_.isVip) {
    const auto push = column->add<SignRow>("resource3_0/post/push.png", "优先推送");
    push->setTail(pushed_);
    // The switch is read at the time of the tap, so the same row offers a push or its
    // cancellation, whichever fits the last known result.
    push->addEventListener(TouchEvent::CLICK,
                           [this](EventObject&) { pushed_->selected() ? offerCancel() : offerPush(); });
  }
  const auto sharing = column->add<SignRow>("resource3_0/post/share.png", "分享给客户");
  sharing->setTail(std::make_shared<BitmapImage>("resource3_0/icon/rightArrow.png"));
  sharing->addEventListener(TouchEvent::CLICK, [this](EventObject&) { share(); });
  // The event tells of changes to any member post, so the id is compared first. A failed change
  // leaves the switch as it was, which is still the true state.
  hear(MemberPostChange::ENDED, [this](const MemberPost& ended, const QString& change, bool isDone) {
    if (!isDone || ended.id != post_.infoid) return;
    if (change == MemberPostChange::PUSH) pushed_->setSelected(true);
    if (change == MemberPostChange::CANCEL_PUSH) pushed_->setSelected(false);
  });
  ReportLog::report(ReportLogData::POST_RESULT_VIEW, {"cid"}, {QString::number(cateID)});
}

void PostResultView::offerPush() {
  const std::vector<std::pair<int, QString>> choices{{1, "1天"}, {2, "2天"}, {3, "3天"}, {5, "5天"}, {7, "7天"}};
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  // The number in each pair is what the callback receives: a tap on "3天" asks for a push of 3
  // days. A new choice needs only another pair.
  sheet->offer(choices, bound([this](int days) {
                 ask(MemberPostChange::PUSH, MemberPush{pushable(), days}, Cover::BUSY);
               }));
  sheet->show();
}

void PostResultView::offerCancel() {
  // Nothing is sent yet. The lambda is handed to the alert, so that the question comes before the
  // request.
  const auto cancel = [this] { ask(MemberPostChange::CANCEL_PUSH, pushable(), Cover::BUSY); };
  AlertView::ask("确定要取消推送？信息将不在前台列表页展示", bound(cancel));
}

MemberPost PostResultView::pushable() const {
  // Both kinds of rent share one category text, CLASSIFY_ZF. Every other category is sent as its
  // own number, so 14 would become "14".
  const bool isRent = cateID_ == PostCategory::ENTIRE_RENT || cateID_ == PostCategory::JOINT_RENT;
  return {post_.infoid, post_.des, isRent ? VipBrokerData::CLASSIFY_ZF : QString::number(cateID_)};
}

void PostResultView::share() {
  // The callback copies the category id instead of capturing `this`, so the report does not depend
  // on this screen still being there.
  ShareCom::offer(recommendationOf(post_.des, post_.url, post_.imgurl), [cateID = cateID_](const ShareDataVo& shared) {
    ReportLog::report(ReportLogData::POST_PUSH_SHARE_OVER, {"cid", "type"}, {QString::number(cateID), shared.appType});
    PopUpManager::getInstance().cleanPool();
  });
}

}  // namespace velmora
