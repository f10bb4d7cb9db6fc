/*
 * Shows the recent contacts or the grouped contacts, depending on the selected tab, and opens a
 * chat with a tapped contact. The constructor builds both parts, then asks for the lists through
 * GET_CONTACTS and hands them to the views as they are. The tab's index decides what is visible:
 * events that call for a part just select its tab, and showState() follows. To remove a recent
 * contact, the press stores it in pressed_, the long press takes it from there, and the merchant
 * confirms.
 */
#include "chat/friends/ContactBoostView.h"

#include "chat/Reports.h"
#include "chat/friends/FriendEvents.h"
#include "chat/hub/NewFriendListRenderer.h"
#include "contacts/ContactEvents.h"
#include "events/ChatEvent.h"
#include "events/ViewEvents.h"
#include "model/Chat.h"
#include "model/UnReadNews.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/LabelStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double ENTRY_MARGIN = 20, CAPTION_HEIGHT = 48;

// Adds a caption to `part`, and lets the list fill the space below it. Returns the caption.
std::shared_ptr<Label> captionList(Group& part, List& list, double top) {
  part.fillParent();
  // The caption takes 48 from `top` on: with a top of 20, the list starts at 68.
  list.fillBetween(top + CAPTION_HEIGHT, 0);
  const auto caption = part.add<Label>(styles::GrayLabel_26);
  caption->setSides(ENTRY_MARGIN);
  caption->setTop(top);
  return caption;
}

}  // namespace

ContactBoostView::ContactBoostView(std::function<void(const char*)> report)
    : report_(std::move(report)), longPress_(recentContactsList_.get()) {
  setBackgroundColor(0xF5F2F0);
  tab_->setHorizontalCenter(0);
  tab_->setVerticalCenter(headerBar->headBarTop / 2);
  tab_->addEventListener(MyClientEvent::TAB_INDEX_CHANGE, [this](EventObject&) { showState(); });
  addAction("添加", [] { Framework::getInstance().broadcast(IMEvent::SHOW_ADD_FRIEND_VIEW); });
  addRecentPart();
  addFriendPart();
  hear(IMEvent::SHOW_RECENT_CONTACTS_TAB, [this] { tab_->selectedIndex(RECENT); });
  hear(IMEvent::SHOW_LINKMAIN_TAB, [this] { tab_->selectedIndex(FRIENDS); });
  ask(FriendEvent::GET_CONTACTS, {}, Cover::NONE, [this](const ContactLists& contacts) {
    recentContactsList_->setItems(contacts.recent);
    // Captures the list as a plain pointer, because this callback also becomes the list's own
    // listener. A shared pointer in it could keep the list alive through itself.
    const auto caption = [this, recent = contacts.recent.get()] {
      recentCaption_->setText(recent->empty() ? "暂无最近联系人" : "最近联系人");
    };
    followRecent_ = contacts.recent->onChange([caption](const ListChange&) { caption(); });
    // Sets the text for the list as it has arrived; the subscription above covers later changes.
    caption();
    friendList_->setItems(contacts.groups);
    showName_->setText(contacts.showName + "的好友");
  });
  report_(ReportLogData::USE_RECENT_FRIEND_VIEW);
  // state_ is still empty here, so this call passes the check in showState(), hides one of the two
  // parts and reports the first tab.
  showState();
}

void ContactBoostView::addRecentPart() {
  const auto systemInfo = recentPart_->add<SystemMsgClickItem>();
  systemInfo->setSides(ENTRY_MARGIN);
  systemInfo->setTop(ENTRY_MARGIN);
  systemInfo->addEventListener(TouchEvent::CLICK, [](EventObject&) {
    ReportLog::report(ReportLogData::SHOW_SYSTEM_MESSAGE_BY_CLICK_ITEM);
    Framework::getInstance().broadcast(IMEvent::SHOW_SYSTEM_MESSAGE_TAB);
  });
  auto& unread = UnReadNews::getInstance().systemNewsNum;
  systemInfo->setNewMsgNum(unread);
  followUnread_ = unread.addNotifier([systemInfo, &unread] { systemInfo->setNewMsgNum(unread); });

  List& list = *recentContactsList_;
  // The button has a margin of 20 above and below it: 98 + 2 * 20 = 138 is the top of the caption,
  // and the list follows at 186.
  recentCaption_ = captionList(*recentPart_, list, SystemMsgClickItem::HEIGHT + 2 * ENTRY_MARGIN);
  list.setRenderer<RecentContactRow>();
  list.addEventListener(List::ITEM_CLICK, [this](EventObject&) { chatWithSelected(*recentContactsList_); });
  // Remember the contact when the press begins: a new message may move the row away before the press counts as a long
  // one.
  list.addEventListener(TouchEvent::DOWN, [this](EventObject& press) {
    // Rows switch off mouseChildren, so a press on a label inside a row still has the row as its
    // target. A press beside the rows clears pressed_, and a long press then does nothing.
    const auto* const row = dynamic_cast<RecentContactRow*>(press.target());
    pressed_ = row ? row->contact() : nullptr;
  });
  list.addEventListener(LongPressGesture::LONG_PRESS, [this](EventObject&) {
    if (pressed_) askToRemove(std::exchange(pressed_, nullptr));
  });
}

void ContactBoostView::addFriendPart() {
  showName_ = captionList(*friendPart_, *friendList_, ENTRY_MARGIN);
  friendList_->setRenderer<NewFriendListRenderer>();
  // An entry without a uid is a group and opens into its children. A contact yields null, which
  // marks it as a leaf.
  friendList_->itemArray = [](const Friend& row) { return row.uid.isEmpty() ? &row.children : nullptr; };
  friendList_->switchFlag = &Friend::isOpen;
  friendList_->addEventListener(Tree<Friend>::TREE_CLICK_ITEM,
                                [this](EventObject&) { chatWithSelected(*friendList_); });
}

void ContactBoostView::showState() {
  // The order of State must match the order of the captions given to tab_: 0 is RECENT, 1 is
  // FRIENDS.
  const State state = State(tab_->index());
  // Selecting the same tab again ends here, so that it is not logged and reported twice.
  if (std::exchange(state_, state) == state) return;
  recentPart_->setVisible(state == RECENT);
  friendPart_->setVisible(state == FRIENDS);
  DLogger::log(state == RECENT ? "最近联系人TAB" : "显示好友TAB");
  report_(state == RECENT ? ReportLogData::USE_RECENTVIEW : ReportLogData::USE_FRIENDVIEW);
}

void ContactBoostView::chatWithSelected(const List& list) {
  const auto info = std::make_shared<ChatViewInfo>();
  // The cast is unchecked, so a list passed to this method must hold Friend items, as the recent
  // list and the tree do.
  info->partner = std::static_pointer_cast<Friend>(list.selectedItem());
  Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, info);
}

void ContactBoostView::askToRemove(const std::shared_ptr<Friend>& contact) {
  PopUpManager::getInstance().cleanPool();
  AlertView::ask("是否删除最近联系人中的" + contact->showName.value(),
                 bound([this, contact] { ask(FriendEvent::REMOVE_RECENT_CONTACT, contact); }));
}

}  // namespace velmora
