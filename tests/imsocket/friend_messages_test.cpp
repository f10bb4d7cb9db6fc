/*
 * Pins the protobuf bytes of the friend operations and what the client makes of given reply and
 * notification bytes. `bytes` sends an item through the real client and returns the operation name
 * with the body in hex, while `reply` lets the server answer with a chosen body and returns what
 * the caller receives. Notifications go straight into the client through `tell`, without a server.
 * The client is reached through `IMSocket` rather than owned by the fixture, so a listener has to
 * be removed by the test that added it.
 */
#include "imsocket/friend/IFriend.h"
#include "msg_Wire.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class FriendMessages : public OnTheWire {
 protected:
  FriendMessages() : OnTheWire("friend") {}

  template <class Item, class Resp>
  using Operation = Service::Operation<Item, Resp> IFriend::*;
  // `Item` is deduced from the operation alone. `type_identity_t` keeps `set` out of the
  // deduction, so a generic lambda can be passed and is converted once `Item` is known. Fields
  // that `set` leaves alone show their defaults in the bytes.
  template <class Item, class Resp>
  QByteArray bytes(Operation<Item, Resp> operation, std::type_identity_t<std::function<void(Item&)>> set = nullptr) {
    Item item;
    if (set) set(item);
    return sent([&] { (friends.*operation)(item, nullptr, {}); });
  }
  // The request carries a default item, since just the reply matters here. If the operation sent
  // nothing, the result would be a default `SocketDataAgent`.
  template <class Item, class Resp>
  SocketDataAgent reply(const char* subCmd, Operation<Item, Resp> operation, const char* hex) {
    return answered(
        subCmd, [&](const SocketCallback& callback) { (friends.*operation)({}, callback, {}); }, hex);
  }

  IFriend& friends = IMSocket::friends();
};

TEST_F(FriendMessages, RequestsAreTheseBytes) {
  // In `08D20910011A00`, D209 is the varint of 1234, and `1A00` is the note: an empty text that is
  // not null is sent as a present field of length 0.
  EXPECT_EQ(bytes(&IFriend::add, [](auto& item) { item.uid = "1234", item.tid = 1, item.note = ""; }),
            "add 08D20910011A00");
  // The agreement travels as FFFFFFFF0F, the varint of 4294967295. It has five bytes, where a
  // negative signed value would take ten.
  EXPECT_EQ(bytes(&IFriend::addAck, [](auto& item) { item.uid = "1234", item.ackVal = FriendAddAckVal::VAL_AGREED; }),
            "add_ack 08D209100118FFFFFFFF0F");
  EXPECT_EQ(bytes(&IFriend::addAck, [](auto& item) { item.ackVal = FriendAddAckVal::VAL_BLACKADD; }), "nothing");
  // A uid that is no number is left out, but the request is still sent. What remains is field 3
  // with the one character "4", which is 34 in hex.
  EXPECT_EQ(bytes(&IFriend::deleteFriend, [](auto& item) { item.uid = "12x", item.vCodeInput = "4"; }),
            "delete 1A0134");

  // With the default find type the account is searched for and the words are ignored: no "ab"
  // appears in the bytes.
  EXPECT_EQ(bytes(&IFriend::find, [](auto& item) { item.account = "abc", item.keytext = {"ab"}; }),
            "find 0A036162632001");
  const auto byWords = [&](const QStringList& words, int type = FriendFindTypes::FRIEND_FIND_BY_NICKNAME) {
    return bytes(&IFriend::find, [=](auto& item) { item.keytext = words, item.findType = type; });
  };
  // Each word gets its own field 5 (tag 2A). Behind the words come a 10 in field 6 and zeros in
  // fields 7 and 8. A search without words, or of type 3, must not reach the server.
  EXPECT_EQ(byWords({"ab", "c"}), "find 20022A0261622A0163300A38004000");
  EXPECT_EQ(byWords({}), "nothing");
  EXPECT_EQ(byWords({"ab"}, 3), "nothing");

  EXPECT_EQ(bytes(&IFriend::getList), "get_list 0800100A1800");
  EXPECT_EQ(bytes(&IFriend::getTeam), "get_team ");
  EXPECT_EQ(bytes(&IFriend::getBlack), "get_black ");
  EXPECT_EQ(bytes(&IFriend::setBlack,
                  [](auto& item) {
                    // Here the uid that is no number doesn't remove its entry: the second one is
                    // sent as `0A021001`, with its field 2 but without a uid.
                    item.type = 1, item.uids = {"5", "x"};
                  }),
            "black 0A04080510010A021001");
  EXPECT_EQ(bytes(&IFriend::createTeam, [](auto& item) { item.name = "a"; }), "create_team 0A0161");
  EXPECT_EQ(bytes(&IFriend::delTeam, [](auto& item) { item.tid = 6; }), "del_team 0806");
  EXPECT_EQ(bytes(&IFriend::mofifyTeam, [](auto& item) { item.tid = 6; }), "modify_team 0806");
  EXPECT_EQ(bytes(&IFriend::mofifyTeam,
                  [](auto& item) {
                    // The empty name is sent as `1200`, whereas the call above, which sets no
                    // name, sends none. Of the added uids, "x" is dropped, so 1 and 2 remain, each
                    // with a tag of its own (18), and 3 follows as the one to delete.
                    item.tid = 6, item.name = "", item.addUids = {"1", "x", "2"}, item.delUids = {"3"};
                  }),
            "modify_team 08061200180118022003");
  EXPECT_EQ(bytes(&IFriend::setInfo, [](auto& item) { item.uid = "1"; }), "set 0801");
  EXPECT_EQ(bytes(&IFriend::queryOnline), "query_online 08001000");
}

TEST_F(FriendMessages, RepliesBecomeItems) {
  const auto list = reply("get_list", &IFriend::getList, "0A0208050A0210010A0A080610071801220178 00");
  // The message is unreadable, since it contains the field number 0, which protobuf does not allow.
  EXPECT_FALSE(list.content.has_value());
  // Three entries arrive but two rows come out, since the middle one (`1001`) has no uid. The last
  // is one byte shorter than above, 9 instead of 10, because the forbidden field is gone.
  const auto known = reply("get_list", &IFriend::getList, "0A0208050A0210010A09080610071801220178");
  const auto& rows = known.as<FriendGetListResp>()->list;
  ASSERT_EQ(rows.size(), 2);
  EXPECT_TRUE(rows[0].uid == "5" && rows[0].tid == 0 && rows[0].validated == 0 && rows[0].monicker.isNull());
  EXPECT_TRUE(rows[1].uid == "6" && rows[1].tid == 7 && rows[1].validated == 1 && rows[1].monicker == "x");

  EXPECT_TRUE(reply("get_team", &IFriend::getTeam, "").as<FriendGetTeamResp>()->teams.isEmpty());
  EXPECT_EQ(reply("get_team", &IFriend::getTeam, "0A0708051201612003").as<FriendGetTeamResp>()->teams[0].totalNum, 3u);
  EXPECT_TRUE(reply("get_black", &IFriend::getBlack, "").as<FriendGetblackResp>()->blacks.isEmpty());
  // Without field 1 the body has no readable content, even though both uids are there. The next
  // reply adds `0802` and is read.
  EXPECT_FALSE(reply("query_online", &IFriend::queryOnline, "10051006").content.has_value());
  EXPECT_EQ(reply("query_online", &IFriend::queryOnline, "080210051006").as<FriendQueryOnlineResp>()->onlines,
            QStringList({"5", "6"}));
  // An empty body is valid here, and -1 marks a state that the server did not give.
  EXPECT_EQ(reply("add", &IFriend::add, "").as<FriendAddResp>()->addState, -1);
  EXPECT_EQ(reply("add", &IFriend::add, "0801").as<FriendAddResp>()->addState, 1);

  // A repeated field may also come in the packed form.
  const auto found = reply("find", &IFriend::find, "22020506");
  EXPECT_EQ(found.as<FriendFindResp>()->uids, QStringList({"5", "6"}));
  EXPECT_TRUE(found.as<FriendFindResp>()->uid.isNull());
  // A uid of 0 that is present becomes "0", which differs from the null uid of an absent field.
  EXPECT_EQ(reply("find", &IFriend::find, "0800").as<FriendFindResp>()->uid, "0");
}

// A list that cannot be read is a failure, since it must not look like an empty list. A change counts as made even if
// the reply cannot be read: its code is enough.
TEST_F(FriendMessages, AnUnreadableListIsAFailureAndAnUnreadableReceiptIsNone) {
  // The tag 0A announces 5 bytes, but none follow. The "08" used for the changes below is cut off
  // too: a tag without its value.
  constexpr char NONSENSE[] = "0A05";
  EXPECT_EQ(reply("get_list", &IFriend::getList, NONSENSE).code, SocketErrorCode::FAILURE);
  EXPECT_EQ(reply("get_team", &IFriend::getTeam, NONSENSE).code, SocketErrorCode::FAILURE);
  EXPECT_EQ(reply("get_black", &IFriend::getBlack, NONSENSE).code, SocketErrorCode::FAILURE);
  EXPECT_EQ(reply("query_online", &IFriend::queryOnline, NONSENSE).code, SocketErrorCode::FAILURE);
  EXPECT_EQ(reply("find", &IFriend::find, NONSENSE).code, SocketErrorCode::FAILURE);
  EXPECT_EQ(reply("add", &IFriend::add, "08").code, SocketErrorCode::SUCCESS);
  EXPECT_EQ(reply("delete", &IFriend::deleteFriend, "08").code, SocketErrorCode::SUCCESS);
  EXPECT_EQ(reply("create_team", &IFriend::createTeam, "08").code, SocketErrorCode::SUCCESS);
}

TEST_F(FriendMessages, NotificationsOfNobodyAreDropped) {
  QStringList heard;
  const SocketCallback onAsked = [&](const SocketDataAgent& agent) {
    const auto* const item = agent.as<FriendAddNotify>();
    heard += QString("asked %1 %2 %3").arg(item->addState).arg(item->fromUid, item->note);
  };
  const SocketCallback onAnswer = [&](const SocketDataAgent& agent) {
    const auto* const item = agent.as<FriendAddAckNotify>();
    heard += QString("answer %1 %2 %3").arg(item->ackVal).arg(item->uid, item->rejectReason);
  };
  // Adding the same callback twice must register it once: each request is heard a single time, and
  // one removal leaves no listener.
  for (int twice = 0; twice < 2; ++twice) friends.addListener(IFriend::FRIEND_ADD_NOTIFY, onAsked);
  friends.addListener(IFriend::FRIEND_ADD_ACK_NOTIFY, onAnswer);
  tell("add_notify", "0805120168");
  // This body has a note but no uid, and the next notification has no body at all. Neither may
  // reach the listener, nor may the later answer `1002`, which also lacks a uid.
  tell("add_notify", "120168");
  tell("add_notify", nullptr);
  tell("add_ack_notify", "0805");
  tell("add_ack_notify", "08051002220178");
  tell("add_ack_notify", "1002");
  tell("change_notify", "0A00");
  // Both callbacks refer to the local `heard`, so they must be gone before the test returns.
  friends.removeListener(IFriend::FRIEND_ADD_NOTIFY, onAsked);
  friends.removeListener(IFriend::FRIEND_ADD_ACK_NOTIFY, onAnswer);
  EXPECT_THAT(heard, ElementsAre("asked 0 5 h", "answer 0 5 ", "answer 2 5 x"));
  EXPECT_FALSE(friends.hasListener(IFriend::FRIEND_ADD_NOTIFY));
}

}  // namespace
}  // namespace velmora
