/*
 * Pins the bytes of the message requests and the items and events that replies and notifications
 * turn into. Requests and replies pass through a real connection to the test server, while
 * notifications are mostly fed in directly with `tell`. A page of offline messages takes a third
 * way: its entries are envelopes themselves, which the client unpacks and hands to listeners
 * before it answers the caller. Bodies that are damaged, incomplete or too long must not reach a
 * listener.
 */
#include "imsocket/msg/IMsg.h"
#include "msg/Msg.pb.h"
#include "msg_Wire.h"

namespace velmora {
namespace {

using testing::Each;
using testing::ElementsAre;

class MsgMessages : public OnTheWire {
 protected:
  MsgMessages() : OnTheWire("msg") {}
  IMsg& msg = IMSocket::msg();
};

TEST_F(MsgMessages, RequestsAreTheseBytes) {
  const auto send = [&](auto set) { return sent([&] { msg.sendMsg(with<MsgSendReq>(set), nullptr); }); };
  // Even an item without any values sends two defaults, 1 in field 6 and 7 in field 8.
  EXPECT_EQ(send([](auto&) {}), "send 30014007");
  // The largest 64-bit uid must survive unharmed, and "x" is left out. The session "a:bc" is hex
  // text and becomes the bytes 0A BC. The source stays 7 (`4007`) although the item says 3, and
  // `isTmpMsg` changes the operation to `send_tmp`.
  EXPECT_EQ(send([](auto& item) {
              item.fromUid = "18446744073709551615", item.toUid = "x", item.time = "5", item.msgId = "9";
              item.msgData = "", item.isTmpMsg = true, item.fromSourceType = 3;
              item.vCodeSession = "a:bc", item.vCodeInput = "42";
            }),
            "send_tmp 08FFFFFFFFFFFFFFFFFF01180520092A00300140074A020ABC52023432");

  const auto page = [&](quint32 count) {
    return sent([&] { msg.getOfflineMsg(with<MsgGetOffLineReq>([=](auto& item) { item.count = count; }), nullptr); });
  };
  // A count of 0 is not sent, while 5 adds `2005`.
  EXPECT_EQ(page(0), "get_offline_msg 080010001800");
  EXPECT_EQ(page(5), "get_offline_msg 0800100018002005");

  const auto ack = [&](quint32 source, bool stranger) {
    return sent([&] {
      msg.msgAck(with<MsgAckReq>([=](auto& item) {
                   item.fromUid = "1", item.toUid = "2", item.ackMsgId = "3";
                   item.sourceType = source, item.isTmpMsg = stranger;
                 }),
                 nullptr);
    });
  };
  // A source of 0 is left out, and 8 is sent as `2008`. The stranger flag itself is not in the
  // body; it selects `ack_tmp`.
  EXPECT_EQ(ack(0, false), "ack 080110021803");
  EXPECT_EQ(ack(8, true), "ack_tmp 0801100218032008");

  // The sender of a control message is always the merchant who is logged in, whatever the item says.
  Control::getInstance().uid = "7";
  const auto control = [&](int type, const QVariant& data) {
    return sent([&] {
      msg.sendCm(with<MsgSendCmReq>(
                     [&](auto& item) { item.fromUid = "1", item.toUid = "2", item.type = type, item.cmData = data; }),
                 nullptr);
    });
  };
  // The data of this type goes out as plain text, 616263 for "abc". The input state below is
  // encoded by Amf3 instead, where the single byte 03 means true.
  EXPECT_EQ(control(MsgCmTypes::MSG_CM_TYPE_SEND_PIC_ASSISTANT, "abc"), "cm 0807100220032A03616263");
  EXPECT_EQ(control(MsgCmTypes::MSG_CM_TYPE_INPUT_STATE, true), "cm 0807100220012A0103");
}

TEST_F(MsgMessages, ADetailStaysInForceUntilTheNext) {
  const auto detail = [&](const QString& text) {
    sent([&] { msg.sendMsg(with<MsgSendReq>([&](auto& item) { item.detail = text; }), nullptr); });
    return QString::fromStdString(server.requests[0].source_detail());
  };
  EXPECT_EQ(detail("post page"), "post page");
  // A null detail keeps the last one, whereas the empty text after it replaces it. Swapping the
  // two would change what the server is told.
  EXPECT_EQ(detail(QString()), "post page");
  EXPECT_EQ(detail(""), "");
}

TEST_F(MsgMessages, RepliesBecomeItems) {
  const auto send = [&](const char* hex, quint32 code = 200000) {
    return answered(
        "send", [&](const SocketCallback& callback) { msg.sendMsg({}, callback); }, hex, code);
  };
  // The session arrives as raw bytes and is kept as lower-case hex, so 0A FF becomes "0aff".
  EXPECT_EQ(send("0A020AFF12027069").as<MsgSendResp>()->vCodeSession, "0aff");
  EXPECT_TRUE(send("").as<MsgSendResp>()->vCodeSession.isNull());
  EXPECT_FALSE(send("0A00").as<MsgSendResp>()->vCodeSession.isNull());  // the field is present, but empty
  // An answer whose body cannot be decoded still has its code.
  const auto refused = send("08010801FF", MsgErrorCode::PB_MSG_SEND_RESP_FREQUENCY_EXCEEDED);
  EXPECT_EQ(refused.code, 402013);
  EXPECT_FALSE(refused.content.has_value());
}

TEST_F(MsgMessages, WhatWaitedIsHeardBeforeThePageIsAnswered) {
  QStringList heard;
  const SocketCallback onMessage = [&](const SocketDataAgent& agent) {
    heard += agent.as<MsgSendNotify>()->msgId + " type " + QString::number(agent.type);
  };
  msg.addListener(IMsg::MSG_NOTIFY, onMessage);
  // A second client for another command shows that a page may carry notifications for any service.
  PlainClient other("elsewhere");
  proto::msg::CMsgGetOfflineMsgResp page;
  page.add_msgs()->set_msg_data(envelope("notify", "2005").toStdString());
  // This entry has a length but no data, and the next holds text that is no envelope. Both must be
  // skipped without stopping the entries behind them.
  page.add_msgs()->set_msg_len(3);
  page.add_msgs()->set_msg_data("no envelope");
  proto::CProtocolServerResp foreign;
  foreign.set_cmd("elsewhere"), foreign.set_sub_cmd("news"), foreign.set_type(proto::PACK_TYPE_NOTIFY);
  page.add_msgs()->set_msg_data(foreign.SerializeAsString());
  page.set_last_msg_id(9), page.set_last_msg_time(8);
  const auto fetch = [&](const std::string& body, quint32 code = 200000) {
    const auto answer = answered(
        "get_offline_msg",
        [&](const SocketCallback& callback) {
          // The callback is captured by value because `answered` passes a temporary, which is gone
          // by the time `settle` lets the answer in.
          msg.getOfflineMsg({}, [&, callback](const SocketDataAgent& agent) {
            heard += "answer";
            callback(agent);
          });
        },
        QByteArray::fromStdString(body).toHex(), code);
    return *answer.as<MsgGetOffLineResp>();
  };
  const auto first = fetch(page.SerializeAsString());
  // The 2 is the type given to messages that waited on the server. "answer" must come last, so
  // that the caller finds them already delivered.
  EXPECT_THAT(heard, ElementsAre("5 type 2", "answer"));
  EXPECT_THAT(other.notices, ElementsAre("news2"));
  // All four entries count, including the two that nobody could hear.
  EXPECT_EQ(first.count, 4u);
  EXPECT_EQ(first.lastMsgId + first.lastMsgTime, "98");
  heard.clear();
  // With these copies the page has 2004 entries.
  for (int i = 0; i < 2000; ++i) *page.add_msgs() = page.msgs(0);
  // An empty body, a failure code, an unreadable body and the oversized page must all give the
  // caller an item with a count of 0 and null values, and none may deliver a message.
  for (const auto& last : {fetch(""), fetch("", 500000), fetch("nonsense"), fetch(page.SerializeAsString())})
    EXPECT_TRUE(last.count == 0 && last.lastMsgId.isNull() && last.lastMsgTime.isNull());
  EXPECT_THAT(heard, Each("answer")) << "of a page with far more than was asked for";
  msg.removeListener(IMsg::MSG_NOTIFY, onMessage);
}

// If no messages wait on the server, its answer may have no body. The app must not take this for a failure, or it would
// request the messages for ever.
TEST_F(MsgMessages, AnEmptyStoreMayBeAnsweredWithoutABody) {
  ASSERT_TRUE(connectNow());
  // The server stays silent so that the test can supply the answer itself, as an envelope without
  // a body.
  server.onRaw("msg", "get_offline_msg",
               [](auto&, const auto&, std::string&) { return localserver::IMServer::NO_ANSWER; });
  SocketDataAgent answer;
  msg.getOfflineMsg({}, [&](const SocketDataAgent& agent) { answer = agent; });
  settle();
  proto::CProtocolServerResp bare;
  bare.set_cmd("msg"), bare.set_sub_cmd("get_offline_msg"), bare.set_type(proto::PACK_TYPE_RESP);
  // The answer needs the sequence number of the recorded request, which ties it to the waiting
  // caller.
  bare.set_seq(server.requests.back().seq()), bare.set_code(SocketErrorCode::SUCCESS);
  PlainClient::receiveEmbedded(QByteArray::fromStdString(bare.SerializeAsString()), SocketDataAgent::ONLINE);
  EXPECT_EQ(answer.code, SocketErrorCode::SUCCESS);
  EXPECT_EQ(answer.as<MsgGetOffLineResp>()->count, 0u);
}

TEST_F(MsgMessages, NotificationsBecomeEvents) {
  std::vector<MsgSendNotify> messages;
  QStringList heard;
  const SocketCallback onMessage = [&](const auto& agent) { messages.push_back(*agent.template as<MsgSendNotify>()); };
  const SocketCallback onAck = [&](const auto& agent) {
    heard += "ack " + agent.template as<MsgAckNotify>()->ackMsgid;
  };
  const SocketCallback onControl = [&](const auto& agent) {
    const auto* const item = agent.template as<MsgSendCmNotify>();
    heard += QString("cm %1 %2").arg(item->type).arg(item->cmData.toString());
  };
  const SocketCallback onPush = [&](const auto& agent) {
    const auto* const item = agent.template as<PushMsgNotify>();
    heard += QString("push %1 %2 %3").arg(item->msgType).arg(item->msgId, item->msgData);
  };
  const std::pair<const char*, SocketCallback> listeners[] = {{IMsg::MSG_NOTIFY, onMessage},
                                                              {IMsg::MSG_ACK_NOTIFY, onAck},
                                                              {IMsg::CM_NOTIFY, onControl},
                                                              {IMsg::PUSH_NOTIFY, onPush}};
  // Adding and removing use the same table, so no callback that refers to the locals above is left
  // behind.
  for (const auto& [event, callback] : listeners) msg.addListener(event, callback);
  // Read in order: the largest uid as sender, then 2, 3 and 4 for receiver, time and id, the three
  // UTF-8 bytes of 你, a 1 in field 6, and 5 for `time2`.
  tell("notify", "08FFFFFFFFFFFFFFFFFF011002180320042A03E4BDA030013805");
  tell("tmp_notify", "4008");
  tell("notify", nullptr);
  // Field 1 is given twice here, and the next envelope is a request rather than a notification.
  // Neither adds a message.
  tell("notify", "08010801");
  tell("notify", "0801", proto::PACK_TYPE_REQ);
  tell("ack_notify", "080110021803");
  // Receipts for strangers' messages reach the same listener as those for friends.
  tell("ack_tmp_notify", "1804");
  tell("cm_notify", "20042A023132");
  // A control message without data is dropped, so "cm 4" is heard once, from the line before.
  tell("cm_notify", "2004");
  tell("cm_notify", "20012A04060568 69");                               // the text "hi", encoded by Amf3
  tell("cm_notify", "20012A020605");                                    // half of an encoded value
  tell("cm_notify", "20042A904E" + QByteArray("61").repeated(10'000));  // longer than a control message may be
  // A09C01 is the varint of 20000, the number of bytes that follow. In the control message above,
  // 904E is 10000 in the same way.
  const QByteArray longText = "2AA09C01" + QByteArray("61").repeated(20'000);
  // Too long for a stranger's message, but not for a friend's.
  for (const char* const kind : {"tmp_notify", "notify"}) tell(kind, longText);
  tell("push_notify", "2802300A3A0478 6D6C21");
  for (const auto& [event, callback] : listeners) msg.removeListener(event, callback);

  // Three remain: the full message, the stranger's message with just a source, and the long text
  // from a friend.
  ASSERT_EQ(messages.size(), 3u);
  EXPECT_FALSE(messages[2].isTmpMsg);
  EXPECT_EQ(messages[0].fromUid, "18446744073709551615");
  EXPECT_EQ(messages[0].toUid + messages[0].time + messages[0].msgId + messages[0].msgData, "234你");
  EXPECT_EQ(messages[0].time2, 5);
  EXPECT_EQ(messages[0].fromSourceType, 0);
  EXPECT_FALSE(messages[0].isTmpMsg);
  // A missing time gives a null text and a `time2` that is not a number, so it can't be mistaken
  // for time 0.
  EXPECT_TRUE(messages[1].isTmpMsg && messages[1].time.isNull() && qIsNaN(messages[1].time2));
  EXPECT_EQ(messages[1].fromSourceType, 8);
  EXPECT_THAT(heard, ElementsAre("ack 3", "ack 4", "cm 4 12", "cm 1 hi", "push 2 10 xml!"));
}

}  // namespace
}  // namespace velmora
