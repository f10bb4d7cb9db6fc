/*
 * Shows one recommendation in the form its state calls for: open with listings to send, already
 * answered, or expired. The customer's wish always comes first in the column, and the other parts
 * follow it. An open screen fetches the customer's contact in advance, because the chat can't be
 * opened without it. At the start of a new day the screen updates the time it shows, and may turn
 * from open to expired.
 */
#include "chat/leads/answer/ZhiNengTuiJianDetailsView.h"

#include "chat/Reports.h"
#include "chat/leads/list/LeadsModel.h"
#include "events/NewDay.h"
#include "runtime/DLogger.h"
#include "ui/alerts/Hints.h"
#include "ui/badges/RowIcons.h"
#include "ui/styles/LabelStyles.h"
#include "utils/ReportLog.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr Style WISH_TEXT{.color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM, .wordWrap = true, .maxLines = 2};
constexpr double WISH_GAP = 14, BUBBLE_PADDING = 22, BUBBLE_TAIL = 16, EXPIRED_TOP = 120;
constexpr int CONTACT_TRIES = 3;
constexpr char EXPIRED[] = "已过期";

}  // namespace

ZhiNengTuiJianDetailsView::ZhiNengTuiJianDetailsView(const std::shared_ptr<ZNTJListData>& customer)
    : ListingOfferScreen("推荐详情"), infoData_(customer) {
  switch (customer->state()) {
    case ZNTJListData::OPEN: {
      const auto left = addWish("剩余有效期：" + customer->timeLeft(), styles::YellowLabel_26_title);
      offer({customer->catentryId, customer->price}, true);
      findContact(CONTACT_TRIES);
      hear(NEW_DAY, [this, left] {
        // Changes to the expired form at most once, as the status text then equals EXPIRED. If the
        // broker has typed something, the screen stays as it is, so that the text isn't lost.
        if (infoData_->state() == ZNTJListData::EXPIRED && left->text() != EXPIRED && !hasWords()) showExpired(*left);
      });
      break;
    }
    // An answered recommendation shows just the wish and its status, since offer() isn't called.
    case ZNTJListData::RECOMMENDED:
      addWish("已推荐房源", styles::GrayLabel_26);
      break;
    case ZNTJListData::EXPIRED:
      showExpired(*addWish({}, styles::GrayLabel_26));
  }
}

// Shows that the recommendation has expired, instead of the listings and the send bar.
void ZhiNengTuiJianDetailsView::showExpired(Label& status) {
  status.setStyle(styles::GrayLabel_26);
  status.setText(EXPIRED);
  // Starts at 1 to keep the wish, which addWish() put in first. Hiding the rest also takes the
  // send bar out of the layout, which chooseDiscount() checks when its panel closes. If the screen
  // opened as expired, there is nothing to hide yet.
  for (int i = 1; i < column->numChildren(); ++i) column->childAt(i)->setShown(false);
  column->add<Group>()->setHeight(EXPIRED_TOP);
  column->add<Label>(styles::GrayLabel_28_center_wrap, "抱歉该条推荐信息已过期，无法推送房源信息")
      ->setPercentWidth(100);
}

// Adds the customer's name, the time and a bubble with the wish. Returns the status label at the
// end of the bubble, so that the caller can change it when the recommendation expires.
std::shared_ptr<Label> ZhiNengTuiJianDetailsView::addWish(const QString& status, const Style& statusStyle) {
  const auto wish = column->add<VGroup>();
  wish->setPercentWidth(100);
  wish->setPadding(EDGE, EDGE);
  wish->setPaddingBottom(0);
  wish->setGap(WISH_GAP);

  const auto sender = wish->add<HGroup>();
  sender->setPercentWidth(100);
  sender->setVerticalAlign(BoxLayout::MIDDLE);
  sender->add<Label>(styles::BlackLabel_30, infoData_->showName)->setPercentWidth(100);
  // The text is relative to today, so it has to be worked out again when the day changes. The
  // lambda keeps the label for that.
  const auto showTime = [this, time = sender->add<Label>(styles::GrayLabel_26)] {
    time->setText(DistanceTimeNow::getFormatTime(infoData_->time));
  };
  showTime();
  hear(NEW_DAY, showTime);

  const auto message = wish->add<Group>();
  message->setPercentWidth(100);
  const auto bubble = message->add<Bubble>();
  bubble->fillParent();
  const auto lines = message->add<VGroup>();
  lines->setLeft(BUBBLE_TAIL + BUBBLE_PADDING);
  lines->setRight(BUBBLE_PADDING);
  lines->setPadding(0, BUBBLE_PADDING);
  lines->setGap(WISH_GAP);
  lines->add<Label>(styles::GrayLabel_30, "我在关注" + infoData_->catentryName + "信息：")->setPercentWidth(100);
  lines->add<Label>(WISH_TEXT, infoData_->wish())->setPercentWidth(100);
  return lines->add<Label>(statusStyle, status);
}

// Tries again at once after a failure, without a pause: a call with 3 leads to calls with 2 and 1,
// and the failure of the last is logged. The warning is left out if send() has already shown one.
// A success needs no action here.
void ZhiNengTuiJianDetailsView::findContact(int triesLeft) {
  ask(ChatListEvent::GET_FRIEND_BY_UID, infoData_->uid).orElse([=, this](const Failure&) {
    if (triesLeft > 1) return findContact(triesLeft - 1);
    DLogger::log("智能推荐详情页通过uid获取friend 3次均失败。");
    if (!isTold_) showWarning("初始化信息失败");
  });
}

void ZhiNengTuiJianDetailsView::send(const Listing& listing, const QString& words) {
  ReportLog::report(ReportLogData::ZHINENGTUIJIAN_TUIJIAN);
  const ListingOffer offer{infoData_->uid, infoData_->time, listing, words, infoData_->catentryName, infoData_->wish()};
  ask(ChatListEvent::OFFER_IN_CHAT, offer).orElse([this](const Failure& failure) {
    // Being offline has its own message and starts no new search for the contact, which would need
    // the connection too.
    if (failure.code == ResultCode::FAIL_OFFLINE) return showWarning(textOf(failure));
    showWarning("初始化信息失败，无法进入聊天窗");
    // Must be set before the search starts, so that its failure doesn't bring up a second warning.
    isTold_ = true;
    findContact(CONTACT_TRIES);  // fetches the contact again, so that the next tap can succeed
  });
}

void ZhiNengTuiJianDetailsController::showZNTJDetailsView(const std::shared_ptr<ZNTJListData>& customer) {
  // Without a customer there is nothing to show, so the event is ignored.
  if (customer) openInPlace<ZhiNengTuiJianDetailsView>(customer);
}

}  // namespace velmora
