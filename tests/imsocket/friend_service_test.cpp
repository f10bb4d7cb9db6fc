/*
 * Runs the friend operations of the app's client against the local server and checks that later
 * queries reflect each change. `does` passes an operation to `Chat::ask`, which waits for the
 * answer, so the steps of a test take effect one after the other. Most need a login first. The
 * second test also logs in another merchant through a `Terminal`, because a friend request needs
 * somebody on the other side to answer it.
 */
#include "msg_Chat.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class Friends : public Chat {
 protected:
  template <class Item, class Resp>
  SocketDataAgent does(Service::Operation<Item, Resp> IFriend::*operation,
                       std::type_identity_t<std::function<void(Item&)>> set = nullptr) {
    Item item;
    if (set) set(item);
    return ask(friends, operation, item);
  }
  // Returns the whole friend list, which comes in pages of 10.
  QMap<QString, FriendListDataItem> list() {
    QMap<QString, FriendListDataItem> all;
    // A page with fewer than 10 rows is the last: 12 friends come as 10 and 2. Had the list
    // exactly 20, a third, empty page would end the loop. The map is keyed by uid, so a row that
    // came twice would count once.
    for (int page = 0;; ++page) {
      const auto answer = does(&IFriend::getList, [=](auto& item) { item.page = page; });
      const auto& rows = answer.as<FriendGetListResp>()->list;
      for (const auto& row : rows) all[row.uid] = row;
      if (rows.size() < 10) return all;
    }
  }
  QStringList black() { return does(&IFriend::getBlack).as<FriendGetblackResp>()->blacks; }
  quint32 stamp(int list) {
    return ask(IMSocket::user(), &IUser::getTimestamp, UserGetTimerstampReq())
        .as<UserGetTimeStampResp>()
        ->timestamp[list];
  }

  IFriend& friends = IMSocket::friends();
};

TEST_F(Friends, TheListsAndTheirChanges) {
  EXPECT_TRUE(connectNow());
  // A connection alone is not enough: until the login, the server refuses to give the list.
  EXPECT_EQ(does(&IFriend::getList).code, RespErrorCodes::CLIENT_OP_NOT_PERMIT);
  login("fangchan");
  EXPECT_EQ(list().size(), 12);
  EXPECT_EQ(list()[demo::WANG].monicker, "九龙花园王先生");
  EXPECT_EQ(list()[demo::GAO_XIANG].validated, FriendListDataItem::INVALID);
  EXPECT_THAT(black(), ElementsAre(demo::MA_WENBO));

  // A user who is taken off the black list is on the friend list again. Each change raises the black list's time stamp.
  const quint32 before = stamp(EConstTimeStampType::BLOCK_TIMESTAMP);
  // Type 0 takes the uids off the black list and type 1 puts them on it. These are two separate
  // changes, hence the stamp of `before + 2` below.
  EXPECT_EQ(does(&IFriend::setBlack, [](auto& item) { item.type = 0, item.uids = {demo::MA_WENBO}; }).code, OK);
  EXPECT_EQ(does(&IFriend::setBlack, [](auto& item) { item.type = 1, item.uids = {demo::LIN}; }).code, OK);
  EXPECT_THAT(black(), ElementsAre(demo::LIN));
  EXPECT_TRUE(list().contains(demo::MA_WENBO) && !list().contains(demo::LIN));
  EXPECT_EQ(stamp(EConstTimeStampType::BLOCK_TIMESTAMP), before + 2);

  // The server chooses the id of the new team. The steps that follow use it to fill the team and
  // to delete it again.
  const int tid = does(&IFriend::createTeam, [](auto& item) { item.name = "成交"; }).as<FriendCreateTeamResp>()->tid;
  EXPECT_EQ(does(&IFriend::mofifyTeam, [=](auto& item) { item.tid = tid, item.addUids = {demo::WANG}; }).code, OK);
  const auto answer = does(&IFriend::getTeam);
  const auto& teams = answer.as<FriendGetTeamResp>()->teams;
  // The account starts with two teams, so the new one is third. The assertion has to be fatal
  // because `teams[2]` is read next.
  ASSERT_EQ(teams.size(), 3);
  EXPECT_TRUE(teams[2].name == "成交" && teams[2].totalNum == 1 && teams[2].onlineNum == 1);
  EXPECT_EQ(does(&IFriend::delTeam, [=](auto& item) { item.tid = tid; }).code, OK);
  // Deleting a team does not delete its members: WANG moves to team 1.
  EXPECT_EQ(list()[demo::WANG].tid, 1);

  EXPECT_EQ(does(&IFriend::setInfo, [](auto& item) { item.uid = demo::ZHANG_QING, item.monicker = "张姐"; }).code, OK);
  EXPECT_EQ(list()[demo::ZHANG_QING].monicker, "张姐");
  // The lambda asks the server again at each call, so the second check sees that WANG has left.
  const auto online = [&] { return does(&IFriend::queryOnline).as<FriendQueryOnlineResp>()->onlines; };
  EXPECT_TRUE(online().contains(demo::WANG));
  chat.customers.leave(demo::WANG);
  EXPECT_FALSE(online().contains(demo::WANG));
}

TEST_F(Friends, FindingAddingAndAnswering) {
  login("fangchan");
  const QString uid = QString::number(uidOf("zhaopin"));
  const auto byName = [&](const char* name) { return does(&IFriend::find, [=](auto& item) { item.account = name; }); };
  EXPECT_EQ(byName("zhaopin").as<FriendFindResp>()->uid, uid);
  EXPECT_EQ(byName("nobody").code, EConstPBFriendFindRespCodes::PB_FRINED_FIND_RESP_USER_NOT_EXIST);
  const auto words = does(&IFriend::find, [](auto& item) {
    item.findType = FriendFindTypes::FRIEND_FIND_BY_NICKNAME, item.keytext = {"小"}, item.pagenum = 1;
  });
  // The total and the returned page are separate values: two users are counted, but this page
  // lists one.
  EXPECT_EQ(words.as<FriendFindResp>()->alluidcount, 2u);
  EXPECT_THAT(words.as<FriendFindResp>()->uids, ElementsAre(demo::LIN));

  const auto add = [&](const QString& who) {
    return does(&IFriend::add, [=](auto& item) { item.uid = who, item.tid = 1, item.note = "我是陈丽华"; }).code;
  };
  // Four requests that the server must refuse, each for its own reason: oneself, somebody who is
  // already a friend, somebody on one's own black list, and a uid that may not be added.
  EXPECT_EQ(add(Control::getInstance().uid), EConstPBFriendAddRespCodes::PB_FRIEND_ADD_NOT_ADD_SELF);
  EXPECT_EQ(add(demo::LIN), EConstPBFriendAddRespCodes::PB_FRIEND_ADD_RESP_ALREADY_FRIEND);
  EXPECT_EQ(add(demo::MA_WENBO), EConstPBFriendAddRespCodes::PB_FRIEND_ADD_RESP_BLOCK_PEER);
  EXPECT_EQ(add("5"), EConstPBFriendAddRespCodes::PB_FRIEND_ADD_NOT_ADD_ANONYM);

  QStringList answers;
  // An acceptance carries no reason, so it is recorded as the uid and a space. The comparisons
  // below rely on that trailing space.
  const SocketCallback onAnswer = [&](const SocketDataAgent& agent) {
    answers += agent.as<FriendAddAckNotify>()->uid + ' ' + agent.as<FriendAddAckNotify>()->rejectReason;
  };
  friends.addListener(IFriend::FRIEND_ADD_ACK_NOTIFY, onAnswer);
  // The other merchant is offline, so the server keeps the friend request for them.
  EXPECT_EQ(add(uid), OK);
  // The person asked is on the list at once, but stays marked as not validated until the answer
  // arrives.
  EXPECT_EQ(list()[uid].validated, FriendListDataItem::INVALID);
  // This login must come after the request, or the request would not have to wait on the server as
  // an offline message.
  const auto other = terminal("zhaopin");
  const auto page = other->ask("get_offline_msg", proto::msg::CMsgGetOfflineMsgReq(), "msg");
  EXPECT_THAT(page.protocol_content(), testing::HasSubstr("我是陈丽华"));
  proto::friends::CFriendAddAckReq yes;
  yes.set_ack_val(FriendAddAckVal::VAL_AGREEADD), yes.set_tid(1), yes.set_to_uid(demo::LIN);
  // LIN has sent no friend request.
  EXPECT_EQ(other->ask("add_ack", yes, "friend").code(), quint32(RespErrorCodes::CLIENT_ERROR));
  // The same message is sent again, now to the merchant who did ask. The exact comparison of
  // `answers` below also shows that the refused attempt notified nobody.
  yes.set_to_uid(uidOf("fangchan"));
  other->ask("add_ack", yes, "friend");
  // The notification comes from the other merchant's action, not as a reply to this client, so the
  // test has to wait for it.
  EXPECT_TRUE(waitFor([&] { return answers == QStringList(uid + ' '); }));
  EXPECT_EQ(list()[uid].validated, FriendListDataItem::VALIDAT);
  EXPECT_TRUE(chat.friends.isFriend(uidOf("zhaopin"), uidOf("fangchan")));

  // Customers answer friend requests automatically.
  chat.customers.pace = localserver::Pace::instant();
  EXPECT_EQ(add(demo::LI_LEI), OK);
  // `answers` still holds the merchant's acceptance, so this looks for the new entry instead of
  // comparing the whole list.
  EXPECT_TRUE(waitFor([&] { return answers.contains(demo::LI_LEI + " "); }));
  // The callback writes to the local `answers` and must not outlive it.
  friends.removeListener(IFriend::FRIEND_ADD_ACK_NOTIFY, onAnswer);
  EXPECT_EQ(does(&IFriend::deleteFriend, [=](auto& item) { item.uid = uid; }).code, OK);
  EXPECT_FALSE(list().contains(uid));
}

}  // namespace
}  // namespace velmora
