#include "../Talk.h"
#include "chat/friends/FriendManager.h"
#include "chat/hub/RecentMessageListModel.h"
#include "chat/view/ChatView.h"
#include "contacts/FriendTempInfoManager.h"
#include "events/ChatEvent.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {
namespace {

TEST_F(Talk, OpensOneChatAtATime) {
  const auto open = [&](const std::shared_ptr<Friend>& partner) {
    const auto info = std::make_shared<ChatViewInfo>();
    info->partner = partner;
    tell(ChatEvent::SHOW_VIEW, info);
    const auto view = ViewNavigator::instance().getViewByClass<ChatView>();
    return view ? view->partner()->uid.toULongLong() : 0;
  };
  const int below = ViewNavigator::instance().numViews();
  const auto self = std::make_shared<Friend>();
  self->uid = user->selfUid;
  EXPECT_EQ(open(self), 0u);
  Clock::instance().advance(50);
  EXPECT_EQ(TinyAlertView::instance().prompLabel->text(), "聊天对象不能是自己");
  EXPECT_EQ(open(nullptr), 0u);

  EXPECT_EQ(open(contact(LI)), LI);
  EXPECT_EQ(open(contact(WANG)), LI);  // ignored: so soon after the first, it counts as a tap by mistake
  seconds(2);
  EXPECT_TRUE(contact(LI)->isUse);
  EXPECT_EQ(open(contact(WANG)), WANG);
  seconds(2);
  EXPECT_EQ(ViewNavigator::instance().numViews(), below + 1);
  EXPECT_FALSE(contact(LI)->isUse);
  EXPECT_TRUE(contact(WANG)->isUse);

  // A chat can be opened from a screen that covers another chat, for example by a tap on a notification. That screen
  // stays open.
  ViewNavigator::instance().pushView(std::make_shared<View>());
  seconds(2);
  EXPECT_EQ(open(contact(LI)), LI);
  seconds(2);
  EXPECT_EQ(ViewNavigator::instance().numViews(), below + 2);
  EXPECT_FALSE(contact(WANG)->isUse);
  EXPECT_TRUE(contact(LI)->isUse);

  // The merchant closes the chat, and opens a stranger's chat at once. While that chat is open, the app must regularly
  // ask the server whether the stranger is online.
  const auto stranger = std::make_shared<Friend>();
  stranger->uid = QString::number(STRANGER);
  stranger->tid = UserInfoManager::STRANGERS;
  ViewNavigator::instance().getViewByClass<ChatView>()->chatViewOperate->hideChatTab();
  app->stage()->pressKey(KeyEvent::BACK);
  Clock::instance().advance(50);
  EXPECT_FALSE(contact(LI)->isUse);
  EXPECT_EQ(open(stranger), STRANGER);
  const auto keepsAsking = [&] {
    seconds(2);
    im.requests.clear();
    seconds(121);
    return asked("query") == 1;
  };
  EXPECT_TRUE(keepsAsking());
  // The stranger's chat is opened a second time, while another screen slides in over it. The old window is closed only
  // after the new one was created. The app must still keep asking whether the stranger is online.
  ViewNavigator::instance().pushView(std::make_shared<View>());
  Clock::instance().advance(100);
  EXPECT_EQ(open(stranger), STRANGER);
  EXPECT_TRUE(keepsAsking());
}

// A customer disappears from the contacts, and becomes a contact again in one of several ways. A chat that is opened
// from the old row in the message list must still receive the customer's messages.
TEST_F(Talk, WhoHasGoneFromTheContactsAndComesBackWritesIntoHisOpenChat) {
  using FriendAddAckVal::VAL_AGREEADD;
  const auto store = bean<UserInfoManager>("userInfoManager");
  const std::function<void()> ways[] = {
      [&] { bean<FriendTempInfoManager>("friendTempInfoManager")->find(demo::LIN, [](const auto&) {}); },
      [&] {
        chatServer.friends.ask(LI, BROKER, "您好");
        quiet();
        bean<FriendManager>("friendManager")->agreeAddFriend(demo::LIN, VAL_AGREEADD, {}, [](const auto&) {});
      },
      [&] { store->addFriends({{.uid = demo::LIN, .tid = 1, .validated = 1}}); }, [&] { sayLive(); }};
  const int groups[] = {UserInfoManager::STRANGERS, UserInfoManager::FRIENDS, UserInfoManager::FRIENDS,
                        UserInfoManager::STRANGERS};
  sayLive();
  for (const auto& comeBack : ways) {
    quiet();
    store->deleteFriends({contact(LI)});
    comeBack();
    quiet();
    EXPECT_EQ(contact(LI)->tid, groups[&comeBack - ways]);
    tell(IMEvent::SHOW_CHAT_VIEW, user->RecentContactsListData->value(0));
    seconds(2);
    sayLive();
    quiet();
    EXPECT_TRUE(lines().contains(upTo(said).last())) << &comeBack - ways;
    closeChat();
  }
}

// The open chat keeps the customer's record, even if the customer is neither a contact nor in the message list any
// more.
TEST_F(Talk, WhoIsForgottenWhileHisChatIsOpenWritesIntoIt) {
  openChat();
  chatServer.friends.removeFriend(BROKER, LI);
  chatServer.friends.removeFriend(LI, BROKER);
  ASSERT_TRUE(losesLine());
  ASSERT_TRUE(within(30, [&] { return ready(); }));
  pass(2);
  sayLive();
  quiet();
  EXPECT_TRUE(lines().contains(upTo(said).last()));

  // The merchant's answer is sent without an error, since the app writes to a former friend as to a stranger.
  send(LI, "在的");
  quiet();
  EXPECT_FALSE(lines().contains(FAILED));

  const auto store = bean<UserInfoManager>("userInfoManager");
  store->deleteFriends({contact(LI)});
  for (int uid = 1; uid <= Config::MAX_CONTACTS_COUNT; ++uid) {
    const auto other = std::make_shared<Friend>();
    other->uid = QString::number(uid);
    store->addRecentContacts(other);
  }
  sayLive();
  quiet();
  EXPECT_TRUE(lines().contains(upTo(said).last()));
}

TEST_F(Talk, AVisitIsReadOnceItsChatIsThere) {
  ClientFootprintProxy& visits = ClientFootprintProxy::getInstance();
  ClientFootprintRow visit{0, QString::number(LI), "1400000000", "<remind><postID>1</postID></remind>", "访客", -1};
  visits.insert_Footprint(visit);
  const auto row = std::make_shared<RecentMessageListVo>();
  row->partner = contact(LI);
  const auto tapRow = [&] {
    HandleToken::make(ChatListEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, row)
        ->req(bean<AbstractLogicModel>("recentMessageListModel"));
    return visits.check_FootprintByUid(row->partner->uid).at(0).markread;
  };
  tell(IMEvent::SHOW_CHAT_VIEW, contact(WANG));
  ViewNavigator::instance().popView();
  EXPECT_EQ(tapRow(), -1);
  seconds(2);
  EXPECT_EQ(tapRow(), 1);
}

}  // namespace
}  // namespace velmora
