/*
 * Lets two merchants work with groups through the whole local server: the broker uses the app's IM
 * client, and the dealer writes protocol messages on a terminal. Requests of one side cause
 * notifications on the other, and the session in a notification is often needed for the next
 * request. ask() sends each of the broker's requests twice and spoils the first answer, so these
 * tests also show that a repeated request does no harm. The last test needs no dealer: it hands
 * notifications directly to the client.
 */
#include "localserver/group/Groups.h"
#include "../user_Terminal.h"
#include "Merchant.h"
#include "imsocket/group/IGroup.h"

namespace velmora {
namespace {

namespace wire = proto::group;

// The broker uses the app's IM client, the dealer another device.
class GroupTalk : public MerchantOnTheLine {
 protected:
  // Both log in before the test begins. The terminal exists by then, since members are made before
  // this body runs and the server belongs to a base class.
  GroupTalk() {
    login("fangchan");
    proto::user::CUserLoginReq request;
    request.set_username("ershouche"), request.set_passwd("velmora123");
    dealer.ask("login", request);
  }

  // Sends a request of the dealer's, and skips the notifications that arrive before the answer.
  void dealerAsks(const char* subCmd, const google::protobuf::Message& request) {
    // Skipped notifications are gone, so a notice that the test needs must be read with
    // dealerHears() before the next call of this method. settle() at the end lets the broker's
    // client receive what the request has caused.
    auto answer = dealer.ask(subCmd, request, "group");
    while (answer.type() == proto::PACK_TYPE_NOTIFY) answer = dealer.hear();
    EXPECT_EQ(answer.code(), quint32(OK)) << subCmd;
    settle();
  }
  template <class Notice>
  Notice dealerHears(const char* subCmd) {
    // Skips notices with other names. An envelope without a name also ends the loop, so that it
    // can't go on forever.
    auto told = dealer.hear();
    while (told.has_sub_cmd() && told.sub_cmd() != subCmd) told = dealer.hear();
    return *decode<Notice>(told.protocol_content());
  }
  // Returns the item of the notification that arrives while `cause` runs.
  template <class Item>
  Item told(const char* name, const std::function<void()>& cause) {
    // The listener writes to this local item, so it must be removed before the method returns. The
    // cause has to wait until the notification is in, as dealerAsks() does. If none comes, the
    // item keeps its default values; if several come, the last one counts.
    Item item;
    const SocketCallback listener = [&](const SocketDataAgent& agent) { item = *agent.as<Item>(); };
    group.addListener(name, listener);
    cause();
    group.removeListener(name, listener);
    return item;
  }

  const QString broker = demo::BROKER, dealerId = demo::DEALER;
  IGroup& group = IMSocket::group();
  Terminal dealer{server.port(), ClientType::CLIENT_TYPE_MOBILE};
};

TEST_F(GroupTalk, AChallengeIsAnsweredWithItsOwnBytes) {
  auto& groups = world.get<localserver::Groups>();
  // The session begins with a zero byte and isn't valid text, so it survives only if it is handled
  // as bytes from end to end. The length is given because of that zero.
  groups.challenge = {std::string("\x00\xFF\x0A", 3), "picture", "k7"};
  groups.nextGid = UINT64_MAX;
  const GroupCreateResp challenge = ask(group.create, {{}, {"同行"}}, 400003);
  EXPECT_EQ(challenge.vCodeImage, "picture");
  EXPECT_TRUE(challenge.gId.isNull());
  EXPECT_EQ(ask(group.create, {{.vCodeSession = challenge.vCodeSession, .vCodeInput = "k7"}, {"同行"}}).gId,
            "18446744073709551615");
  // Field 6 with three bytes: the session came back just as the server had made it.
  EXPECT_TRUE(world["group.create"].last().body.toHex().contains("320300ff0a"));
}

TEST_F(GroupTalk, TwoMerchantsFormAGroupAndTalk) {
  // The class list is fetched first, since the new group needs one of its classes.
  const QString gid =
      ask(group.create, {{}, {"同行", "公告", "简介", ask(group.getGClassList).gClass.value(0), 1}}).gId;
  // This only makes an offer. The dealer joins by answering with the session from the
  // notification.
  ask(group.addMember, {{}, gid, {dealerId}});
  wire::CGroupAddMemberAckReq yes;
  yes.set_gid(gid.toULongLong()), yes.set_to_uid(broker.toULongLong()), yes.set_ack_val(1);
  yes.set_session(dealerHears<wire::CGroupAddMemberNotify>("add_member_notify").session());
  EXPECT_EQ(
      told<GroupAddMemberAckNotify>(IGroup::GROUP_ADD_MEMBER_ACK_NOTIFY, [&] { dealerAsks("add_member_ack", yes); })
          .fromUid,
      dealerId);

  // The id is 1 although ask() sent the request twice, so the request whose answer was cut off
  // stored no message.
  EXPECT_EQ(ask(group.sendMsg, {{}, GroupMsgData{broker, gid, {}, {}, "有客户想换车"}}).msgId, "1");
  EXPECT_EQ(dealerHears<wire::CGroupMsgContent>("msg_notify").msg_data(), "有客户想换车");
  wire::CGroupMsgContent reply;
  reply.set_gid(gid.toULongLong()), reply.set_msg_data("好的");
  // The reply names no sender; the server fills in the dealer's uid.
  const auto message = told<GroupMsgNotify>(IGroup::GROUP_MSG_NOTIFY, [&] { dealerAsks("msg_send", reply); }).msg;
  EXPECT_EQ(message.fromUid + message.msgData, dealerId + "好的");
  EXPECT_EQ(ask(group.getOfflineMsg, {{}, gid, "0"}).msgs.value(0).msgData, "好的");
  ask(group.msgAck, {{}, gid, message.msgId});
  EXPECT_TRUE(ask(group.getOfflineMsg, {{}, gid, "0"}).msgs.isEmpty());

  EXPECT_FALSE(ask(group.getUploadSession, {{{}, gid}}).session.isEmpty());
  EXPECT_FALSE(ask(group.getDeleteSession, {{}, gid, broker}).session.isEmpty());
  ask(group.fileUpload, {{}, {gid, broker, "1", "0a", "户型.jpg", "jpg", -1}});
  const auto file = dealerHears<wire::CGroupFileUploadContent>("file_notify");
  // The dealer sends back the very content he received, so the size -1 has to survive both
  // directions.
  const auto back = told<GroupFileUploadContent>(IGroup::FILE_NOTIFY, [&] { dealerAsks("file_upload", file); });
  EXPECT_EQ(std::tuple(back.fileMd5, back.fileName, back.fileSize), std::tuple("0a", "户型.jpg", -1));

  ask(group.setInfo, {{}, {.board = "周五聚餐"}, gid});
  ask(group.setSelfInfo, {{}, gid, "备注"});
  ask(group.setCard, {{}, {gid, dealerId, "老黄", "二手车"}});
  EXPECT_EQ(ask(group.getInfo, {{{}, gid}}).board, "周五聚餐");
  EXPECT_EQ(ask(group.find, {{{}, gid}}).createUid, broker);
  EXPECT_EQ(ask(group.getList).gList.value(0).remark, "备注");
  EXPECT_EQ(ask(group.getCard, {{}, gid, dealerId}).nickName, "老黄");

  // Relies on the dealer being second in the list, after the broker who made the group. value()
  // returns a default item if the list is shorter.
  const auto dealersRole = [&] { return ask(group.getMembers, {{{}, gid}}).members.value(1).type; };
  ask(group.addAdminGroup, {{}, gid, dealerId});
  EXPECT_EQ(dealersRole(), int(localserver::Groups::ADMIN));
  ask(group.deleteAdminGroup, {{}, gid, dealerId});
  EXPECT_EQ(dealersRole(), int(localserver::Groups::MEMBER));
  ask(group.deleteMember, {{}, gid, dealerId});
  EXPECT_EQ(dealersRole(), int(localserver::Groups::OUTSIDER));
  ask(group.disband, {{{}, gid}});
  EXPECT_TRUE(ask(group.getList).gList.isEmpty());
}

TEST_F(GroupTalk, EachWayIntoAGroupNeedsItsSession) {
  const QString gid = ask(group.create, {{}, {"同行"}}).gId;
  // The last part of the link is the session in hex.
  const QString link = ask(group.groupGenInviteUrl, {{}, gid}).content.section('/', -1);
  wire::CGroupJoinReq join;
  join.set_gid(gid.toULongLong()), join.set_note("我是老黄");
  const auto wish = told<GroupJoinNotify>(IGroup::GROUP_JOIN_NOTIFY, [&] { dealerAsks("join", join); });
  // A wrong session is refused but does not use up the request: the next line answers the same
  // wish with the right one.
  ask(group.joinAck, {{{}, gid, wish.joinUid, 1, {}, "00"}}, 400000);
  ask(group.joinAck, {{{}, gid, wish.joinUid, 2, "不认识", wish.session}});
  wire::CGroupInviteReq byLink;
  byLink.set_session(QByteArray::fromHex(link.toLatin1()).toStdString());
  EXPECT_EQ(told<GroupInviteNotify>(IGroup::INVITE_NOTIFY, [&] { dealerAsks("invite", byLink); }).joinUid, dealerId);

  // The roles change here: the broker hands the group over before he leaves it, then asks to join
  // again, and now the dealer has to answer.
  ask(group.transfer, {{}, gid, dealerId});
  ask(group.exit, {{{}, gid}});
  ask(group.join, {{}, gid});
  wire::CGroupJoinAckReq no;
  no.set_gid(gid.toULongLong()), no.set_to_uid(broker.toULongLong()), no.set_reject_reason("已满");
  no.set_session(dealerHears<wire::CGroupJoinNotify>("join_notify").session());
  EXPECT_EQ(told<GroupJoinAckNotify>(IGroup::GROUP_JOIN_ACK_NOTIFY, [&] { dealerAsks("join_ack", no); }).rejectReason,
            "已满");

  wire::CGroupAddMemberReq add;
  add.set_gid(gid.toULongLong()), add.add_add_uid(broker.toULongLong());
  const auto offer =
      told<GroupAddMemberNotify>(IGroup::GROUP_ADD_MEMBER_NOTIFY, [&] { dealerAsks("add_member", add); });
  // Consent is 1 in the test above; here the offer is answered with 2. The broker then gets in
  // with the link made before the transfer, which must still work.
  ask(group.addMemberAck, {{{}, offer.gId, offer.fromUid, 2, {}, offer.session}});
  EXPECT_EQ(ask(group.invite, {{}, link}).gName, "同行");
}

TEST_F(GroupTalk, NoticesWaitForTheGateAndComeInOrderAlsoWhenUnreadable) {
  QStringList heard;
  const SocketCallback listener = [&](const SocketDataAgent& agent) {
    // An unreadable notification still calls the listener, but without an item.
    heard.append(agent.as<GroupMsgNotify>()          ? "message in " + agent.as<GroupMsgNotify>()->msg.gid
                 : agent.as<GroupInfoChangeNotify>() ? "change"
                                                     : "nothing");
  };
  // The message listener is added twice on purpose; it must still hear each message once.
  for (const char* name : {IGroup::GROUP_MSG_NOTIFY, IGroup::GROUP_MSG_NOTIFY, IGroup::GROUP_CHANGE_NOTIFY})
    group.addListener(name, listener);
  // Feeds an envelope to the client as if it had arrived from the server. The body is a C string,
  // so it must not contain a zero byte.
  const auto push = [](const char* cmd, const char* subCmd, const char* body) {
    proto::CProtocolServerResp envelope;
    envelope.set_type(proto::PACK_TYPE_NOTIFY), envelope.set_cmd(cmd), envelope.set_sub_cmd(subCmd);
    envelope.set_protocol_content(body);
    PlainClient::receiveEmbedded(QByteArray::fromStdString(envelope.SerializeAsString()), SocketDataAgent::ONLINE);
  };
  IMSocket::setNotifyGate(false);
  push("group", "msg_notify", "\x10\x09");
  push("group", "change_notify", "\x08\x09");
  // Notifications under "multi" reach the same listener as those under "group".
  push("multi", "msg_notify", "\x10\x07");
  // A notification with the name of a request has no listener here and leaves no trace, so five
  // pushes give four entries.
  push("group", "create", "\x08\x09");
  // The group id is there twice, so the decoder refuses the body and the listener hears "nothing".
  push("group", "msg_notify", "\x10\x09\x10\x09");
  EXPECT_TRUE(heard.isEmpty());
  // Opening the gate delivers what was held back before the call returns, in the order of arrival.
  IMSocket::setNotifyGate(true);
  EXPECT_EQ(heard, QStringList({"message in 9", "change", "message in 7", "nothing"}));
  for (const char* name : {IGroup::GROUP_MSG_NOTIFY, IGroup::GROUP_CHANGE_NOTIFY}) group.removeListener(name, listener);
}

}  // namespace
}  // namespace velmora
