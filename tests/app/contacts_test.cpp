#include "Session.h"
#include "contacts/FriendTempInfoManager.h"
#include "friend/Lists.pb.h"
#include "imsocket/user/UserCodes.h"
#include "model/UnReadNews.h"
#include "shell/session/MainInterfaceModel.h"
#include "shell/session/MenuController.h"
#include "sql/proxy/FriendProxy.h"

namespace velmora {
namespace {

std::shared_ptr<Friend> contact(const QString& uid, int tid, const QString& name, int status = 0, int validated = 1) {
  auto one = std::make_shared<Friend>();
  one->uid = uid;
  one->tid = tid;
  one->setNickName(name);
  one->status = status;
  one->validated = validated;
  return one;
}

// A contact store with the fixed groups and a group that the merchant has created (id 7). Nobody is logged in.
class Contacts : public SessionTest {
 protected:
  Contacts() {
    bean<SQLManager>("sqlManager")->initSQLDB("1001");
    user->selfUid = "1001";
    UserInfoManager::Contacts groups;
    for (const int tid : {1, 7, 4, 2, 3}) {
      groups.push_back(std::make_shared<Friend>());
      groups.back()->tid = tid;
    }
    store.saveTeamData(groups, false);
    store.createFriendListData();
  }
  Friend& group(int tid) { return *user->teamData[user->teamMap[tid]]; }
  // Returns the rows of the contact tree: the uid of a contact, the id of a group.
  QStringList rows() const {
    QStringList rows;
    for (const auto& row : user->friendListData->toVector())
      rows.append(row->uid.isEmpty() ? QString::number(row->tid) : row->uid);
    return rows;
  }
  // Opens a group, as a tap on it does.
  void open(int tid) {
    user->friendListData->insertAt(user->friendListData->indexOf(&group(tid)) + 1, group(tid).children.toVector());
    group(tid).isOpen = true;
  }

  UserInfoManager& store = *bean<UserInfoManager>("userInfoManager");
};

TEST_F(Contacts, KeepsGroupsSortedAndTheOpenTreeInStep) {
  for (const auto& one : {contact("a", 1, "Anna"), contact("b", 1, "Ben"), contact("c", 1, "Carl", 1),
                          contact("n", 7, "Nora", 0, 2), contact("s", 2, "Sam", 0, 0), contact("x", 99, "Xaver")})
    store.addFriend(one);
  EXPECT_EQ(group(4).children.count(), 1);
  EXPECT_EQ(group(2).children.count(), 1);
  open(1);
  EXPECT_EQ(rows(), QStringList({"1", "c", "a", "b", "x", "7", "4", "2", "3"}));
  EXPECT_EQ(group(1).onLineNum, 1);

  store.updateFriendState("b", 1);
  store.frinedNickNameChange(store.getFriend("a"), "Zoe");
  EXPECT_EQ(rows(), QStringList({"1", "b", "c", "x", "a", "7", "4", "2", "3"}));
  EXPECT_EQ(group(1).onLineNum, 2);
  store.getFriend("c")->msgNum = 2;
  group(1).msgNum = 2;
  store.friendTeamChange(store.getFriend("c"), 7);
  EXPECT_EQ(group(1).msgNum + 10 * group(7).msgNum, 20);
  store.deleteFriends({store.getFriend("b"), store.getFriend("a")});
  EXPECT_EQ(rows(), QStringList({"1", "x", "7", "4", "2", "3"}));
  EXPECT_EQ(user->friendMap.size(), 4);

  // A received profile changes the group and the shown name. The nickname stays, since this profile has none.
  const auto received = contact("x", 7, {});
  received->monicker = "老徐";
  store.updataFriend(received);
  EXPECT_EQ(store.getFriend("x")->showName.value(), "老徐");
  EXPECT_EQ(store.getFriend("x")->nickName(), "Xaver");
  EXPECT_EQ(group(7).children.count(), 2);

  // A group that was created on another device is placed before the unverified contacts.
  auto added = std::make_shared<Friend>();
  added->tid = 8;
  store.saveTeamData({added}, true);
  EXPECT_EQ(rows(), QStringList({"1", "7", "8", "4", "2", "3"}));

  // The server's list of groups replaces the stored one, and an open group stays open.
  open(7);
  const QStringList before = rows();
  UserInfoManager::Contacts told;
  for (const int tid : {1, 7, 8, 4, 2, 3}) (told.emplace_back(std::make_shared<Friend>()))->tid = tid;
  store.saveTeamData(told, false);
  store.createFriendListData();
  store.createFriendListData();
  EXPECT_EQ(group(7).children.count(), 2);
  EXPECT_EQ(rows(), before);

  SQLManager::Friends stored;
  bean<SQLManager>("sqlManager")->friend_get([&](auto all) { stored = std::move(all); });
  EXPECT_EQ(stored.size(), 4u);
}

// The sort order must not depend on the language of the desktop.
TEST_F(Contacts, StandByPinyin) {
  for (const char* name : {"李梦洁", "陈丽华", "安宁"}) store.addFriend(contact(name, 7, name));
  open(7);
  EXPECT_EQ(rows().mid(2, 3), QStringList({"安宁", "陈丽华", "李梦洁"}));
}

TEST_F(Contacts, KeepsTheNewestTwentyRecentContacts) {
  for (int i = 0; i < 22; ++i) store.addRecentContacts(contact(QString::number(i), 1, "n"));
  store.addRecentContacts(contact("5", 1, "again"));
  auto& recent = *user->RecentContactsListData;
  ASSERT_EQ(recent.count(), 20);
  EXPECT_EQ(recent[0]->showName.value(), "again");
  EXPECT_EQ(recent[1]->uid, "21");
  EXPECT_EQ(recent[19]->uid, "2");
  EXPECT_EQ(recent[0]->contactsnum + recent[19]->contactsnum, 40);
  // A profile from the server has no contactsnum and no reserve1. The stored contact must keep its own values of both.
  store.addFriend(recent[0]);
  store.updataFriend(contact("5", 1, "new"));
  EXPECT_EQ(recent[0]->contactsnum, 20);
  EXPECT_FALSE(recent[19]->reserve1.value().isEmpty());
  store.deleteRecentContacts({contact("21", 1, {})});
  EXPECT_EQ(recent.count(), 19);
  // The contact's unread messages are added to those of the group that the contact joins.
  recent[18]->msgNum = 2;
  store.addFriends({{.uid = recent[18]->uid, .tid = 7, .validated = 1}});
  EXPECT_EQ(group(7).msgNum, 2);
}

TEST_F(Contacts, CountsSystemMessages) {
  auto& unread = UnReadNews::getInstance().systemNewsNum;
  const auto read = std::make_shared<SystemMessage>(), fresh = std::make_shared<SystemMessage>();
  ASSERT_TRUE(store.addSystemMessage(read));
  ASSERT_TRUE(store.addSystemMessage(fresh));
  EXPECT_EQ(user->systemMsgListData->at(0), fresh);
  EXPECT_EQ(unread, 2);
  read->markread = 1;
  store.deleteSystemMessage(read);
  EXPECT_EQ(unread, 2);
  unread = 0;
  store.deleteSystemMessage(fresh);
  EXPECT_EQ(unread, 0);
  EXPECT_EQ(user->systemMsgListData->count(), 0);
}

// The contacts changed on other devices while the merchant was logged out here.
TEST_F(SessionTest, TakesOverContactsThatChangedElsewhere) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const auto store = bean<UserInfoManager>("userInfoManager");
  const auto groupOf = [&](quint64 uid) {
    const auto one = store->getFriend(QString::number(uid));
    return one ? one->tid : 0;
  };
  ASSERT_EQ(groupOf(demo::LIN), 5);
  ASSERT_EQ(groupOf(demo::MA_WENBO), UserInfoManager::Group::BLACK_LIST);
  const auto stranger = contact(demo::LIN_FANG, UserInfoManager::Group::STRANGERS, "陌生");
  store->addFriend(stranger);
  tell(IMEvent::CHANGE_USER);

  auto& friends = chatServer.friends;
  for (const quint64 blocked : {demo::LIN, demo::LIU_HAITAO}) friends.setBlack(BROKER, blocked, true);
  friends.setBlack(BROKER, demo::MA_WENBO, false);
  friends.removeFriend(BROKER, demo::WANG);
  friends.setFriend(BROKER, demo::HUANG_ZIHAO, {6, true, "小黄"});
  // Group 99 stands for the server's default group. The app does not have that group, and shows the contact among the
  // friends.
  friends.setFriend(BROKER, demo::ZHANG_QING, {99, true, "看房的老周"});
  // The request for the groups fails, so the app keeps the stored groups.
  im.onRaw("friend", "get_team", [](auto&, const auto&, auto&) { return 500000u; });
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_EQ(groupOf(demo::LIN), UserInfoManager::Group::BLACK_LIST);
  EXPECT_EQ(store->getFriend(demo::LIU_HAITAO)->showName.value(), "预算800万刘海涛");
  EXPECT_GT(groupOf(demo::MA_WENBO), 0);
  EXPECT_NE(groupOf(demo::MA_WENBO), UserInfoManager::Group::BLACK_LIST);
  EXPECT_EQ(groupOf(demo::WANG), 0);
  EXPECT_EQ(groupOf(demo::HUANG_ZIHAO), 6);
  EXPECT_EQ(groupOf(demo::ZHANG_QING), UserInfoManager::Group::FRIENDS);
  EXPECT_EQ(store->getFriend(demo::ZHANG_QING)->showName.value(), "看房的老周");
  EXPECT_EQ(groupOf(demo::LIN_FANG), UserInfoManager::Group::STRANGERS);
  EXPECT_EQ(groupOf(demo::HE_JING), 1);
  EXPECT_EQ(user->teamData.count(), 6);

  // The merchant has deleted the name that they had given to a contact. The server then sends no such name, and the app
  // must delete its own copy.
  tell(IMEvent::CHANGE_USER);
  friends.setFriend(BROKER, demo::ZHANG_QING, {99, true, ""});
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_NE(store->getFriend(demo::ZHANG_QING)->showName.value(), "看房的老周");
}

// If the server's friend list or black list cannot be loaded, the app deletes no contact.
TEST_F(SessionTest, KeepsTheContactsWhenTheServerDoesNotTellThem) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const int contacts = user->friendData.count();
  tell(IMEvent::CHANGE_USER);
  chatServer.friends.removeFriend(BROKER, demo::WANG);
  for (const char* lacking : {"get_black", "get_list", "get_team", "query"}) {
    SCOPED_TRACE(lacking);
    const bool isQuery = lacking == std::string("query");
    if (!isQuery) im.onRaw("friend", lacking, [](auto&, const auto&, auto&) { return 500000u; });
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    EXPECT_EQ(user->friendData.count(), contacts);
    EXPECT_EQ(user->teamData.count(), 6);
    tell(IMEvent::CHANGE_USER);
  }
}

TEST_F(SessionTest, LoadsAThousandFriendsOverASlowLine) {
  using namespace proto::friends;
  const auto page = [](auto&, const CFriendGetListReq& request, CFriendGetListResp& reply) {
    for (quint64 i = 0; i < 10 && request.page() < 100; ++i)
      reply.add_friend_infos()->set_uid(27000000000 + request.page() * 10 + i);
    Clock::instance().advance(200);
    return 200000u;
  };
  im.on<CFriendGetListReq, CFriendGetListResp>("friend", "get_list", page);
  press("jiaju", BaseIdentityChooseType::OTHER);
  EXPECT_TRUE(waitFor([&] { return ready(); }, 20'000));
  EXPECT_GE(user->friendData.count(), 1000);
  server.calls.complaints.clear();  // about people who exist in this test only
}

TEST_F(SessionTest, KeepsTheFriendsBeforeARefusedPageAndThoseWhomItKnewBehindIt) {
  using namespace proto::friends;
  constexpr quint64 FIRST = 27000000000, PAGES = 40;
  quint64 told = PAGES;
  for (quint64 uid = FIRST; uid < FIRST + PAGES * 10; ++uid) {
    localserver::Person person = *server.get<localserver::People>().find(demo::LIN);
    person.uid = uid;
    server.get<localserver::People>().add(person);
  }
  const auto page = [&](auto&, const CFriendGetListReq& request, CFriendGetListResp& reply) {
    if (request.page() >= told) return 500000u;
    for (quint64 i = 0; i < 10; ++i) reply.add_friend_infos()->set_uid(FIRST + request.page() * 10 + i);
    return 200000u;
  };
  im.on<CFriendGetListReq, CFriendGetListResp>("friend", "get_list", page);
  for (; told > 0; told -= PAGES / 2) {
    ASSERT_TRUE(logIn("jiaju", BaseIdentityChooseType::OTHER));
    for (const quint64 uid : {FIRST, FIRST + PAGES * 10 - 1})
      EXPECT_TRUE(user->friendMap.contains(QString::number(uid)));
    seconds(1);  // contacts are stored in portions, which takes a moment
    tell(IMEvent::CHANGE_USER);
  }
}

// The first login may bring thousands of friends. Storing them all at once would block the window.
TEST_F(SessionTest, StoresNewFriendsInPortionsWhichEndWithTheMerchant) {
  constexpr quint64 FIRST = 27000000000;
  constexpr int COUNT = 3 * MainInterfaceModel::STORED_AT_ONCE;
  for (quint64 uid = FIRST; uid < FIRST + COUNT; ++uid) {
    localserver::Person person = *server.get<localserver::People>().find(demo::LIN);
    person.uid = uid;
    server.get<localserver::People>().add(person);
    chatServer.friends.setFriend(demo::OTHER.uid, uid, {});
  }
  const auto stored = [] {
    return userTable().number("SELECT count(*) FROM friend WHERE nickname <> '' AND uid LIKE '27000%'");
  };
  ASSERT_TRUE(logIn("jiaju", BaseIdentityChooseType::OTHER));
  EXPECT_EQ(stored(), MainInterfaceModel::STORED_AT_ONCE);
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  seconds(1);
  EXPECT_EQ(stored(), 0);
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("jiaju", BaseIdentityChooseType::OTHER));
  const auto store = bean<UserInfoManager>("userInfoManager");
  store->deleteFriends({store->getFriend(QString::number(FIRST + COUNT - 1))});
  seconds(1);
  EXPECT_EQ(stored(), COUNT - 1);
}

TEST_F(SessionTest, SavesOnlyTheFriendsThatChanged) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  // Saving a friend overwrites `searchstring`, so that the test can tell below who was saved.
  ASSERT_TRUE(userTable().write("UPDATE friend SET searchstring = 'untouched'"));
  tell(IMEvent::CHANGE_USER);
  server.get<localserver::UserService>().changeProfile(demo::WANG, {{QueryFields::USER_FIELD_NICK_NAME, "新名字"}});
  chatServer.friends.setFriend(BROKER, demo::HUANG_ZIHAO, {6, true, "小黄"});
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  QStringList saved;
  for (const FriendRow& row : FriendProxy::getInstance().check_FriendsList())
    if (row.searchstring != "untouched") saved << row.uid;
  EXPECT_THAT(saved, testing::UnorderedElementsAre(demo::WANG, demo::HUANG_ZIHAO));
}

TEST_F(SessionTest, FetchesWhatCameMeanwhileAFewMessagesAtATime) {
  chatServer.customers.flood(BROKER, 12);
  ASSERT_TRUE(waitFor([&] { return chatServer.mailbox.waiting(BROKER) == 12; }));
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const auto stored = [] { return MsglogProxy::getInstance().check_msglog().size(); };
  ASSERT_TRUE(waitFor([&] { return stored() == 5; }));
  waitFor([] { return false; }, 20);
  EXPECT_EQ(stored(), 5u);
  EXPECT_TRUE(within(6, [&] { return chatServer.mailbox.waiting(BROKER) == 0; }));
  EXPECT_EQ(stored(), 12u);
}

TEST_F(SessionTest, FollowsProfilesAndFetchesThoseOfStrangers) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const auto store = bean<UserInfoManager>("userInfoManager");
  server.get<localserver::UserService>().changeProfile(demo::HE_JING, {{3, "新名字"}, {27, "1"}});
  const auto known = store->getFriend(demo::HE_JING);
  ASSERT_TRUE(waitFor([&] { return known->showName.value() == "新名字" && known->isOnline(); }));

  // Nobody has the uid 42. The query for it ends without a profile, and the next one is answered all the same.
  const auto people = bean<FriendTempInfoManager>("friendTempInfoManager");
  QStringList heard;
  for (const QString& uid : QStringList{"42", demo::LIN_FANG, demo::LIN_FANG})
    people->queryUserTempInfo({uid},
                              [&, uid](const auto& found) { heard.append(uid + ":" + QString::number(found.size())); });
  ASSERT_TRUE(waitFor([&] { return heard.size() == 3; }));
  EXPECT_EQ(heard, QStringList({"42:0", demo::LIN_FANG + ":1", demo::LIN_FANG + ":1"}));
  EXPECT_EQ(people->getTempInfo({demo::LIN_FANG, "42"}).size(), 1u);

  // A query that is made while the connection is down is sent after the next login.
  im.gone();
  ASSERT_TRUE(waitFor([&] { return user->isOffline(); }));
  people->queryUserTempInfo({demo::LIANG_GUODONG}, [&](const auto&) { heard.append("back"); });
  seconds(2);
  ASSERT_TRUE(im.listen());
  ASSERT_TRUE(within(30, [&] { return ready(); }));
  EXPECT_TRUE(within(10, [&] { return heard.removeAll("back") == 1; }));

  // A query that the server refuses is sent three times. Its callback is not called.
  im.onRaw("user", "query", [](auto&, const auto&, auto&) { return 500000u; });
  im.requests.clear();
  people->queryUserTempInfo({demo::HUANG_ZIHAO}, [&](const auto&) { heard.append("never"); });
  waitFor([] { return false; }, 200);
  EXPECT_EQ(asked("query"), 3);
  EXPECT_EQ(heard.size(), 3);
  server.calls.complaints.clear();  // expected, because nobody has the uid 42
}

}  // namespace
}  // namespace velmora
