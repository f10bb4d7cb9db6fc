/*
 * Shows the recent messages and the contact tree in one screen, and turns taps into requests to
 * the model. The message rows in rows_ are a copy of the shared list in RecentMessageListData.
 * Each change of that list arrives in follow(), which applies it at once or, while the merchant
 * touches the list or has scrolled down, marks the copy as behind. Once the list is released and
 * back at its top, catchUp() copies everything again. The contacts are requested until an answer
 * brings a list, which is then kept.
 */
#include "chat/hub/ChatListView.h"

#include "chat/hub/HubRequests.h"
#include "chat/hub/NewFriendListRenderer.h"
#include "chat/hub/NewTimeLst.h"
#include "chat/hub/RecentMessageListData.h"
#include "events/ViewEvents.h"
#include "model/MessageFeed.h"
#include "runtime/Frames.h"
#include "screens/GuidePicture.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

using namespace RecentMessageType;

// Returns the question to ask before the row is deleted; empty if the row cannot be deleted.
QString deleteQuestion(const RecentMessageListVo& row) {
  switch (row.type) {
    case RECENT_MESSAGE_CHATMESSAGE:
      return "是否删除最近联系人中的" + row.title;
    case RECENT_MESSAGE_ZHINENGTUIJIAN:
      return "删除智能推荐，下次收到智能推荐消息才能看到";
    case RECENT_MESSAGE_YONGHUTUIJIAN:
      return "删除精选客户，下次收到精选客户消息才能看到";
    default:
      return {};
  }
}

// The shared list, which can be ahead of rows_. The indexes in a ListChange refer to this list.
const ListOf<RecentMessageListVo>& newest() {
  return *RecentMessageListData::getInstance().recentMessageListArrC;
}

}  // namespace

ChatListView::ChatListView()
    : Screen({}, TAB),
      tab(headerBar->add<MyClientTab>("消息", "好友")),
      addFriendButton(addAction("添加", [this] { req(ChatListEvent::ADD_FRIEND); })),
      recentContactsList(body->add<List>()),
      friendList(body->add<Tree<Friend>>()),
      longPress_(recentContactsList.get()) {
  setControllerId("recentMessageListController");
  setBackgroundColor(0xF5F2F0);
  recentContactsList->setRenderer<NewTimeLst>();
  recentContactsList->idOf = [](const Item& row) { return static_cast<const RecentMessageListVo&>(row).id(); };
  recentContactsList->setItems(rows_);
  // Fill rows_ before subscribing: follow() applies the indexes of a change directly to rows_,
  // which works only if both lists start out equal.
  catchUp();
  changes_ = newest().onChange([this](const ListChange& change) { follow(change); });
  friendList->setRenderer<NewFriendListRenderer>();
  // A record without a uid is a group and offers its children; a contact returns null and is a
  // leaf.
  friendList->itemArray = [](const Friend& row) { return row.uid.isEmpty() ? &row.children : nullptr; };
  friendList->switchFlag = &Friend::isOpen;
  setOnline(true);
  tab->setHorizontalCenter(0);
  tab->setVerticalCenter(headerBar->headBarTop / 2);
  tab->addEventListener(MyClientEvent::TAB_INDEX_CHANGE, listener(this, &ChatListView::onTab));
  for (const std::shared_ptr<List>& list :
       std::initializer_list<std::shared_ptr<List>>{recentContactsList, friendList}) {
    list->fillParent();
    list->setVisible(false);
  }
}

void ChatListView::creationComplete() {
  Screen::creationComplete();
  // Both lists were hidden by the constructor. If no state has been set before, currentState_ is
  // empty, so this call is not skipped and makes the messages visible.
  setCurrentState(RECENT_VIEW_STATE);
  recentContactsList->addEventListener(RecentListEvent::RECENT_LIST_ITEM_CLICK, listener(this, &ChatListView::onRow));
  recentContactsList->addEventListener(TouchEvent::DOWN, listener(this, &ChatListView::onPress));
  // Update the rows one frame later, after the tap has been handled: the tap must hit the row that the merchant saw.
  const auto letGo = [this](EventObject& event) {
    // Scrolling does not end a touch, so it leaves isTouched_ alone. It is still listened to,
    // because reaching the top can also end the wait.
    if (event.type() != QLatin1String(ListBase::SCROLL)) isTouched_ = false;
    if (isBehind_)
      Frames::next(bound([this] {
        // Checked again, because a new touch may have begun since, or the rows may have been
        // brought up to date already.
        if (isBehind_ && !holdsRows()) catchUp();
      }));
  };
  for (const char* type : {TouchEvent::UP, TouchEvent::OUT, ListBase::SCROLL})
    recentContactsList->addEventListener(type, letGo);
  recentContactsList->addEventListener(LongPressGesture::LONG_PRESS, listener(this, &ChatListView::onLongPress));
  friendList->addEventListener(Tree<Friend>::TREE_CLICK_ITEM, listener(this, &ChatListView::onMember));
  addEventListener(TOGGLE_CURRENT_VIEW, listener(this, &ChatListView::onCurrent));
}

void ChatListView::viewInit() {
  initData();
  loadFriends();
}

void ChatListView::initData() {
  req(ChatListEvent::INIT_LIST_DATA, {}, [this](const Outcome<bool>& hasOrder) {
    if (!hasOrder || !*hasOrder) return;
    // Ask only after an order row is known to exist: the answer is true once for each merchant,
    // and an earlier request would use it up with no order to explain.
    req(ChatListEvent::SHOW_GUIDE_HAVE_FINDHOUSE_MSG, {}, [this](const Outcome<bool>& due) {
      if (due && *due) showGuide();
    });
  });
}

void ChatListView::loadFriends() {
  // After a failed or null answer friendListData_ stays null, so the next viewInit() or switch to
  // the friends tries again.
  if (friendListData_) return;
  req(ChatListEvent::GET_FRIEND_LIST_DATA, {}, [this](const auto& friends) {
    if (!friends || !*friends) return;
    friendListData_ = *friends;
    friendList->setItems(friendListData_);
  });
}

void ChatListView::setCurrentState(const QString& state) {
  if (state == currentState_) return;
  currentState_ = state;
  const bool recent = state == RECENT_VIEW_STATE;
  recentContactsList->setVisible(recent);
  friendList->setVisible(!recent);
  tab->selectedIndex(recent ? 0 : 1, false);
  if (!recent) loadFriends();
}

void ChatListView::setOnline(bool online) {
  netState_->setOnline(online);
  // While offline, both lists start below the tip, so that it does not cover their first rows.
  for (List* const list : std::initializer_list<List*>{recentContactsList.get(), friendList.get()})
    list->setTop(online ? 0 : netState_->explicitHeight());
}

void ChatListView::onTab(EventObject&) {
  setCurrentState(tab->index() == 0 ? RECENT_VIEW_STATE : FRD_VIEW_STATE);
}

void ChatListView::onRow(EventObject& event) {
  // The event must carry exactly this pointer type, as NewTimeLst sends it; any_cast throws on
  // another type.
  const auto row = std::any_cast<Row>(static_cast<RecentListEvent&>(event).data);
  if (row->type == RECENT_MESSAGE_CHATMESSAGE) return req(ChatListEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, row);
  if (const MessageFeed* const feed = MessageFeed::of(row->type)) req(feed->open);
}

void ChatListView::onMember(EventObject&) {
  // The request takes a row of the message list, so the contact is wrapped in a new one with only
  // the partner set.
  const auto row = std::make_shared<RecentMessageListVo>();
  row->partner = std::static_pointer_cast<Friend>(friendList->selectedItem());
  req(ChatListEvent::OPEN_CHAT_VIEW_FROM_LIST, row);
}

// Remembers the touched row for onLongPress(), or null if the touch began outside a row. The cast
// works because NewTimeLst turns off mouseChildren, which makes the row the target instead of one
// of its labels.
void ChatListView::onPress(TouchEvent& event) {
  isTouched_ = true;
  const auto* const row = dynamic_cast<NewTimeLst*>(event.target());
  pressed_ = row ? row->data() : nullptr;
}

void ChatListView::follow(const ListChange& change) {
  const ListOf<RecentMessageListVo>& all = newest();
  if (change.kind == ListChange::UPDATED) {
    // Passes the row itself rather than its index, because rows_ can be in a different order while
    // changes wait.
    for (int at = change.index; at < change.index + change.count; ++at) rows_->itemUpdated(all[at].get());
  } else if (change.kind == ListChange::RESET) {
    // A reset leaves no single change to follow, so the rows are copied at once, even during a
    // touch.
    catchUp();
  } else if (isBehind_ || holdsRows()) {
    // While the merchant touches the list or has scrolled down, only remove deleted rows; new and moved rows wait. Look
    // for deleted rows in the next frame: a row that only moves is removed first, but then inserted again.
    if (!std::exchange(isBehind_, true) || change.kind == ListChange::REMOVED)
      Frames::next(bound([this] {
        // Runs backwards, so that a removal does not shift rows still to be checked. With rows A,
        // B, C and B deleted, index 2 is checked first; removing index 1 then moves only C.
        for (int at = rows_->count() - 1; at >= 0; --at)
          if (newest().indexOf(rows_->at(at).get()) < 0) rows_->removeAt(at);
        // If the rows are still held, isBehind_ stays true, and the next release or scroll tries
        // again.
        if (!holdsRows()) catchUp();
      }));
  } else if (change.kind == ListChange::REMOVED) {
    // In this branch and the next, rows_ equals the shared list as it was before the change, so
    // the index fits both.
    rows_->removeAt(change.index, change.count);
  } else {
    // Ascending order puts each inserted row at its final place: two rows inserted at 3 land at 3
    // and 4.
    for (int at = change.index; at < change.index + change.count; ++at)
      change.kind == ListChange::INSERTED ? rows_->insertAt(at, all[at]) : rows_->setAt(at, all[at]);
  }
}

void ChatListView::catchUp() {
  isBehind_ = false;
  // Copies the pointers, not the records: both lists share the same row objects, but insertions
  // and removals reach rows_ only through follow() or here.
  rows_->setItems(newest().toVector());
}

void ChatListView::onLongPress(GestureEvent&) {
  // Taking the row out of pressed_ lets one press ask at most once. The local pointer, copied into
  // the callback below, keeps the record alive until the merchant answers, even if the list
  // changes meanwhile.
  const Row row = std::exchange(pressed_, nullptr);
  if (!row) return;
  PopUpManager::getInstance().cleanPool();
  const QString question = deleteQuestion(*row);
  if (question.isEmpty()) return AlertView::say("无法删除系统模块", "知道了");
  AlertView::ask(question, bound([this, row] { req(ChatListEvent::DELETE_MODEL, row); }));
}

void ChatListView::showGuide() {
  if (currentState_ == RECENT_VIEW_STATE) add<GuidePicture>("resource3_0/guide/guideFindHouseList.png");
}

}  // namespace velmora
