#pragma once

#include "chat/friends/ContactRows.h"
#include "screens/Screen.h"
#include "ui/component/Tree.h"
#include "ui/tabs/MyClientTab.h"

namespace velmora {

// The contacts screen: a tab with the recent contacts and a button for the system messages, and a tab with all contacts
// in their groups. `report` must send a usage report with the given key and the merchant's categories.
class ContactBoostView : public Screen {
 public:
  explicit ContactBoostView(std::function<void(const char* key)> report);

 private:
  enum State { RECENT, FRIENDS };

  void addRecentPart();
  void addFriendPart();
  void showState();
  void chatWithSelected(const List& list);
  void askToRemove(const std::shared_ptr<Friend>& contact);

  const std::function<void(const char*)> report_;
  const std::shared_ptr<MyClientTab> tab_ = headerBar->add<MyClientTab>("最近", "好友");
  const std::shared_ptr<Group> recentPart_ = body->add<Group>(), friendPart_ = body->add<Group>();
  const std::shared_ptr<List> recentContactsList_ = recentPart_->add<List>();
  const std::shared_ptr<Tree<Friend>> friendList_ = friendPart_->add<Tree<Friend>>();
  std::shared_ptr<Label> recentCaption_, showName_;
  std::optional<State> state_;
  LongPressGesture longPress_;
  std::shared_ptr<Friend> pressed_;
  QPropertyNotifier followUnread_;
  Subscription followRecent_;
};

}  // namespace velmora
