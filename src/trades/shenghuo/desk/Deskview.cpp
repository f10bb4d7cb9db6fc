#include "shenghuo/desk/Deskview.h"

#include "contacts/ContactEvents.h"
#include "events/MainScreenEvents.h"
#include "events/NewDay.h"
#include "events/NotificationEvents.h"
#include "shenghuo/Reports.h"
#include "shenghuo/ShopStyles.h"
#include "shenghuo/desk/DeskViewController.h"
#include "shenghuo/desk/SHDeskListRenderer.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/PullDropList.h"
#include "ui/widgets/EffectGroup.h"
#include "ui/widgets/NetStateTip.h"

namespace velmora {
namespace {

constexpr int DESK_TAB = 0, MOST_CHATS = 9;
constexpr double FLIGHT_SECONDS = 1.5, LANDING_RIGHT = 80, LANDING_TOP = 25;

QString idOf(const Item& row) {
  if (const auto* const order = dynamic_cast<const OrderVO*>(&row)) return "order " + order->id;
  if (const auto* const comment = dynamic_cast<const CommentInfoVO*>(&row)) return "comment " + comment->commentid;
  const auto* const message = dynamic_cast<const RecentMessageListVo*>(&row);
  return message ? message->id() : QString();
}

}  // namespace

Deskview::Deskview() : Screen("最新消息", TAB) {
  setControllerId(CONTROLLER);
  setBackgroundColor(ShopStyles::GROUND);
  ChatConfig::SHOW_VISITORS_CARDS = false;  // hides the chat's button for the customer book, which a shop lacks
  addAction(
      "联系人", [] { Framework::getInstance().broadcast(IMEvent::SHOW_CONTACT_BOOST_TAB); }, AT_LEFT);
  addAction("我的预约", [] { Framework::getInstance().broadcast(SHEvent::SHOW_MY_APPOINTMENT_VIEW); });
  addList();
  effectGroup_ = add<EffectGroup>(FLIGHT_SECONDS);

  hear(IMEvent::SHOW_SH_DESK_TAB, [this] { init(); });
  hear(NEW_DAY, [this] { init(); });
  hear(IMEvent::MAININTERFACE_ACTIVE, [this](int tabIndex) {
    if (tabIndex == DESK_TAB) init();
  });
  hear(IMEvent::MIPUSH_CLICK, [this](const QString& /*from*/, const QString& type) {
    if (type == PUSH_TYPE_NEW_APPOINTMENT) init();
  });
  hear(SHEvent::APPOINTMENT_DECIDED, [this](const QString& id, OrderVO::Type) {
    const bool isAwaited = busy() && id == accepting_ && ViewNavigator::instance().isSeen(*this);
    // If the merchant has just accepted the appointment on this screen, keep its row: flyAway() needs it for the
    // animation, and removes it afterwards.
    if (!isAwaited) drop(id);
  });
  hear(ChatListEvent::RECEIVE_ZP_NEW_MESSAGE, [this](const HubRows& rows) { refreshChatData(rows); });
  hear(IMEvent::USER_STATUS_CHANGE, [this](int status) { changeStatus(status); });
  hear(CommentEvent::LAST_COMMENT_REVICED, [this] { refreshLatestComment(); });
}

void Deskview::addList() {
  mainList_ = body->add<PullDropList>();
  mainList_->fillBetween(0, 0);
  mainList_->loadingSwitch = false;
  mainList_->setItemRenderer<SHDeskListRenderer>();
  mainList_->list->idOf = idOf;
  mainList_->setData(deskListData_);
  mainList_->addEventListener(PullDropList::START_REFRESH, [this](EventObject&) { init(); });
  mainList_->list->addEventListener(ListBase::ITEM_CLICK, listener(this, &Deskview::onTap));
  addEventListener(AcceptOrderEvent::ACCEPT_ORDER, listener(this, &Deskview::onAccept));
  netState_ = body->add<NetStateTip>();
  netState_->setVisible(false);
}

// --- Loading. If a request fails, the rows that are shown stay.

void Deskview::init() {
  ReportLog::report(ReportLogKey::SH_SHOW_TAB_MESSAGE);
  loadOrders();
  refreshLatestComment();
  ask(ChatListEvent::DESK_CHAT_LIST_REQUEST, {}, deskListData_->empty() ? Cover::BUSY : Cover::NONE,
      [this](const HubRows& rows) { refreshChatData(rows); })
      .orElse([this](const Failure&) { compose(); });  // redraws the rows: their unread counts may have changed
}

void Deskview::loadOrders() {
  ask(SHEvent::DESK_APPOINTMENT_LIST_REQUEST, {}, Cover::NONE, [this](const std::vector<OrderPtr>& orders) {
    mainList_->removeRefresh();
    latestOrders_ = orders;
    compose();
  }).orElse([this](const Failure& failure) {
    mainList_->removeRefresh(false);
    // Use a passing hint, which interrupts nothing: the desk also loads when the merchant has not asked for it.
    if (ViewNavigator::instance().isSeen(*this) && !failure.text.trimmed().isEmpty())
      showPassingHint(failure.text, false);
  });
}

void Deskview::refreshLatestComment() {
  ask(SHEvent::DESK_COMMENT_LIST_REQUEST, {}, Cover::NONE, [this](const CommentPtr& comment) {
    latestComment_ = comment;
    compose();
  }).orElse([this](const Failure&) { compose(); });
}

void Deskview::refreshChatData(const HubRows& rows) {
  latestChats_ = rows;
  compose();
}

void Deskview::changeStatus(int status) {
  const auto isOnline = NetStateTip::isOnline(status);
  if (!isOnline) return;
  netState_->setOnline(*isOnline);
  mainList_->setTop(*isOnline ? 0 : netState_->explicitHeight());
  // If the chats have never been loaded, load all rows now: the merchant cannot pull an empty list to load it.
  if (*isOnline && !latestChats_) init();
}

// --- Composing the rows from appointments, the latest comment and messages

void Deskview::compose() {
  std::vector<Rows::Pointer> rows = messagesByTime();
  rows.insert(rows.begin(), latestOrders_.rbegin(), latestOrders_.rend());
  if (const auto first = deskListData_->value(0); first && first->promptState != PullDropListDataItem::DATA)
    rows.insert(rows.begin(), first);
  // Replace the rows in place: if the list gets all its records anew, it forgets their heights and jumps.
  const int kept = std::min(deskListData_->count(), int(rows.size()));
  for (int i = 0; i < kept; ++i) deskListData_->setAt(i, rows[size_t(i)]);
  if (kept < deskListData_->count()) deskListData_->removeAt(kept, deskListData_->count() - kept);
  if (kept < std::ssize(rows)) deskListData_->append(std::vector(rows.begin() + kept, rows.end()));
}

std::vector<Deskview::Rows::Pointer> Deskview::messagesByTime() const {
  std::vector<std::pair<qint64, Rows::Pointer>> dated;
  if (latestComment_) dated.emplace_back(latestComment_->commenttime, latestComment_);
  for (int i = 0, chats = 0; latestChats_ && i < latestChats_->count(); ++i) {
    const auto row = latestChats_->at(i);
    if (row->type != RecentMessageType::RECENT_MESSAGE_CHATMESSAGE || ++chats <= MOST_CHATS)
      dated.emplace_back(row->time, row);
  }
  std::ranges::stable_sort(dated, std::greater(), [](const auto& one) { return one.first; });
  std::vector<Rows::Pointer> rows;
  for (const auto& [time, row] : dated) rows.push_back(row);
  return rows;
}

// --- Opening what a row shows, and accepting appointments

void Deskview::onTap(IndexChangeEvent& event) {
  const Rows::Pointer record = deskListData_->at(event.newIndex);
  if (const auto order = std::dynamic_pointer_cast<OrderVO>(record))
    Framework::getInstance().broadcast(SHEvent::SHOW_APPOINTMENT_DETAIL_VIEW, order);
  else if (const auto row = std::dynamic_pointer_cast<RecentMessageListVo>(record))
    ask(SHEvent::SHOW_DIALOG_VIEW, row);
  else if (record == latestComment_)
    Framework::getInstance().broadcast(SHEvent::SHOW_COMMENTMANAGEMENT_VIEW);
}

void Deskview::onAccept(AcceptOrderEvent& event) {
  ReportLog::report(ReportLogKey::SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_DIALOGPAGE);
  const QString id = accepting_ = event.order->id;
  ask(SHEvent::APPOINTMENT_DETAIL_ACCEPT_REQUEST, {event.order}, Cover::BUSY, [this, id] { flyAway(id); })
      .withoutSuccessHint()
      .orElse([this](const Failure&) { loadOrders(); });
}

void Deskview::drop(const QString& id) {
  std::erase_if(latestOrders_, [&](const OrderPtr& order) { return order->id == id; });
  compose();
}

// Shows an animation in which the accepted appointment flies to the button that opens all appointments. Then removes
// the appointment's row. During the animation the row stays, but without its button to accept.
void Deskview::flyAway(const QString& id) {
  const auto land = [this, id] {
    drop(id);
    showSuccess(AppointmentTexts::ACCEPTED);
  };
  const auto accepted = std::ranges::find(latestOrders_, id, &OrderVO::id);
  if (accepted == latestOrders_.end()) return land();
  const OrderPtr order = *accepted;
  mainList_->validateNow();
  const auto row = mainList_->list->rowAt(deskListData_->indexOf(order.get()));
  effectGroup_->setEffectTarget(row);
  if (!row || !effectGroup_->play({width() - LANDING_RIGHT, headerBar->headBarTop + LANDING_TOP}, land)) return land();
  order->type = OrderVO::DONE;
  deskListData_->itemUpdated(order.get());
}

}  // namespace velmora
