#include "Session.h"
#include "contacts/UserInfoManager.h"
#include "localserver/calls/Calls.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/FriendProxy.h"
#include "sql/proxy/MsglogProxy.h"

namespace velmora {
namespace {

class Unreadable : public SessionTest {
 protected:
  // Describes the merchant's contacts and messages, both in memory and in the database.
  QStringList belongings() const {
    QStringList all;
    for (const auto& group : user->teamData.toVector())
      all += QString("%1 %2").arg(group->showName.value()).arg(group->children.count());
    for (const auto& one : user->RecentContactsListData->toVector())
      all += QString("%1 %2").arg(one->uid).arg(one->msgNum.value());
    const auto count = [&all](size_t rows) { all += QString::number(rows); };
    count(FriendProxy::getInstance().check_FriendsList().size());
    count(ContactsProxy::getInstance().check_contacts(100).size());
    count(MsglogProxy::getInstance().check_msglog().size());
    return all;
  }
};

TEST_F(Unreadable, NoAnswerOfTheRightCodeDeletesAnything) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  chatServer.customers.say(demo::LIN, BROKER, "在吗？");
  ASSERT_TRUE(within(5, [&] { return user->RecentContactsListData->count() == 1; }));
  seconds(3);
  const QStringList before = belongings();
  // Collects the names of all requests that the server receives during a login.
  tell(IMEvent::CHANGE_USER);
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(within(10, [&] { return asked("velmora") > 0; }));
  seconds(3);
  std::set<QString> names;
  for (const localserver::Call& call : server.calls.asked()) names.insert(call.name);
  ASSERT_TRUE(names.contains("friend.get_list") && names.contains("friend.get_team"));
  for (const QString& name : names) {
    SCOPED_TRACE(name.toStdString());
    server[name].say("\x0A\x05");
    ASSERT_TRUE(losesLine());
    within(15, [&] { return !user->isOffline() && asked("velmora") > 0; });
    im.requests.clear();
    EXPECT_EQ(belongings(), before);
    server[name].mend();
    ASSERT_TRUE(within(60, [&] { return !user->isOffline(); }));
  }
}

// A server may leave out an empty list, so an answer without content means that there are no entries.
TEST_F(Unreadable, AListWithoutContentIsAnEmptyOne) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  ASSERT_GT(user->friendData.count(), 0);
  tell(IMEvent::CHANGE_USER);
  for (const char* list : {"friend.get_list", "friend.get_black", "friend.get_team"}) server[list].sayNothing();
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_EQ(user->friendData.count(), 0);
}

TEST_F(Unreadable, APageOfFriendsThatWasLostOnceDeletesNobody) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const int friends = user->friendData.count();
  for (int page = 0; page <= friends / FriendGetListReq().pageSize; ++page) {
    SCOPED_TRACE(page);
    tell(IMEvent::CHANGE_USER);
    server["friend.get_list"].after(page).next().sayNothing();
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    EXPECT_EQ(user->friendData.count(), friends);
  }
}

// A friend is removed while the app loads the friends page by page. The others move up, and one of them moves from page
// 2 to page 1, which was sent already. The app must not lose that friend.
TEST_F(Unreadable, AFriendWhoGoesWhileThePagesComeTakesNobodyAlong) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  tell(IMEvent::CHANGE_USER);
  const localserver::Route pages = server["friend.get_list"];
  pages.next().hold();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(within(10, [&] { return pages.held() == 1; }));
  chatServer.friends.removeFriend(BROKER, chatServer.friends.contacts(BROKER).friends.begin()->first);
  pages.release();
  ASSERT_TRUE(waitFor([&] { return ready(); }));
  for (const auto& [uid, one] : chatServer.friends.contacts(BROKER).friends)
    EXPECT_TRUE(bean<UserInfoManager>("userInfoManager")->getFriend(QString::number(uid))) << uid;
}

// A contact leaves the black list while the app loads the lists: after the first page of friends, and before the black
// list. The app must keep this contact.
TEST_F(Unreadable, WhoLeavesTheBlackListBetweenTheListsStays) {
  // Leave the broker as many friends as fit on the first page. Otherwise the contact would come on the second page.
  localserver::FriendService& friends = chatServer.friends;
  while (std::ssize(friends.contacts(BROKER).friends) >= FriendGetListReq().pageSize)
    friends.removeFriend(BROKER, friends.contacts(BROKER).friends.begin()->first);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  tell(IMEvent::CHANGE_USER);
  im.onRaw("friend", "get_black", [&](auto&, const auto&, auto&) {
    friends.setBlack(BROKER, demo::MA_WENBO, false);
    return 200000u;
  });
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_TRUE(bean<UserInfoManager>("userInfoManager")->getFriend(QString::number(demo::MA_WENBO)));
}

// The app deletes stored friends who are missing in the server's list. It must not do so if the list may be incomplete:
// a page cannot be read, or is not full although more pages follow.
TEST_F(Unreadable, AServerWithPagesOfItsOwnDeletesNobody) {
  using namespace proto::friends;
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const int friends = user->friendData.count();
  struct {
    const char* what;
    std::function<bool(int page, CFriendGetListResp& reply)> answer;
    int left;
  } const cases[] = {{"five of each ten",
                      [](int page, CFriendGetListResp& reply) {
                        for (quint64 i = 0; i < 5 && page < 2; ++i)
                          reply.add_friend_infos()->set_uid(9269000000000001 + quint64(page) * 10 + i);
                        return true;
                      },
                      friends},
                     {"the second page is unreadable",
                      [](int page, CFriendGetListResp& reply) {
                        for (quint64 i = 0; i < 10; ++i) reply.add_friend_infos()->set_uid(9269000000000001 + i);
                        return page == 0;
                      },
                      friends}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    tell(IMEvent::CHANGE_USER);
    im.onRaw("friend", "get_list", [&](auto&, const auto& envelope, std::string& body) {
      CFriendGetListReq request;
      CFriendGetListResp reply;
      EXPECT_TRUE(request.ParseFromString(envelope.protocol_content()));
      const bool readable = one.answer(int(request.page()), reply);
      body = readable ? reply.SerializeAsString() : "\x0A\x05";
      return 200000u;
    });
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    EXPECT_GE(user->friendData.count(), one.left);
  }
}

}  // namespace
}  // namespace velmora
