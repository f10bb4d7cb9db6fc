#pragma once

#include "model/Chat.h"
#include "screens/Screen.h"
#include "ui/component/Button.h"
#include "ui/component/Tree.h"
#include "ui/tabs/MyClientTab.h"
#include "ui/widgets/NetStateTip.h"

namespace velmora {

// The message tab of the main screen. It shows the recent messages or, after a tap on "好友", the contacts in their
// groups.
class ChatListView : public Screen {
 public:
  static constexpr char RECENT_VIEW_STATE[] = "recentViewState";
  static constexpr char FRD_VIEW_STATE[] = "frdViewState";

  ChatListView();

  // Refreshes the rows, and loads the contacts if there are none yet.
  void viewInit();
  void initData();
  const QString& currentState() const { return currentState_; }
  void setCurrentState(const QString& state);
  void setOnline(bool online);

  const std::shared_ptr<MyClientTab> tab;
  const std::shared_ptr<Button> addFriendButton;
  const std::shared_ptr<List> recentContactsList;
  const std::shared_ptr<Tree<Friend>> friendList;

 protected:
  void creationComplete() override;

 private:
  using Row = std::shared_ptr<RecentMessageListVo>;

  void loadFriends();
  void onCurrent(EventObject&) { initData(); }
  void onTab(EventObject&);
  void onRow(EventObject& event);
  void onMember(EventObject&);
  void onPress(TouchEvent& event);
  // Whether new and moved rows must wait, because the merchant touches the list or has scrolled down. Texts are still
  // updated, and deleted rows removed.
  bool holdsRows() const { return isTouched_ || recentContactsList->scrollPosition() > 0; }
  void follow(const ListChange& change);
  void catchUp();
  void onLongPress(GestureEvent&);
  void showGuide();

  const std::shared_ptr<NetStateTip> netState_ = body->add<NetStateTip>();
  QString currentState_;
  std::shared_ptr<ListOf<Friend>> friendListData_;
  LongPressGesture longPress_;
  Row pressed_;
  const std::shared_ptr<ListOf<RecentMessageListVo>> rows_ = std::make_shared<ListOf<RecentMessageListVo>>();
  Subscription changes_;
  bool isTouched_ = false, isBehind_ = false;
};

}  // namespace velmora
