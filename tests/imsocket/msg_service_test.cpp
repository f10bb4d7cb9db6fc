/*
 * Runs the IM client as a merchant against the local server, and checks who may write to whom,
 * that messages are neither lost nor repeated, and what customers and other merchants receive.
 * Incoming messages, receipts and control notices are recorded by three listeners, and the tests
 * compare these records with the server's mailbox. A message counts as waiting until it is
 * acknowledged, either by the listener or by the request for the next page. Most tests therefore
 * log in first, then send or drain, and wait for a condition before they read the records.
 */
#include "imsocket/file/IFile.h"
#include "imsocket/media/IMedia.h"
#include "imsocket/web/Iweb.h"
#include "media/Media.pb.h"
#include "msg_Chat.h"
#include "runtime/Amf3.h"
#include "web/Web.pb.h"

namespace velmora {
namespace {

using namespace proto::msg;
using testing::ElementsAre;

const quint64 LIN = demo::LIN;  // a customer and friend of the first merchant

// The constructor adds the listeners, so whatever arrives after that is recorded. The entries of
// heard and types belong together by index, while signs keeps receipts, read marks and typing
// notices in one list to show their order.
class Messages : public Chat {
 protected:
  Messages() {
    msg.addListener(IMsg::MSG_NOTIFY, {this, &Messages::onMessage});
    msg.addListener(IMsg::MSG_ACK_NOTIFY, {this, &Messages::onAck});
    msg.addListener(IMsg::CM_NOTIFY, {this, &Messages::onControl});
  }
  void onMessage(const SocketDataAgent& agent) {
    const auto* const message = agent.as<MsgSendNotify>();
    heard.push_back(*message);
    types.push_back(agent.type);
    // Acknowledge only live messages, as the chat does. Messages that have waited on the server are fetched in pages:
    // the request for the next page acknowledges them.
    if (acknowledges && agent.type == SocketDataAgent::ONLINE) {
      MsgAckReq ack;
      // The receipt goes the opposite way, so the two uids change places.
      ack.fromUid = message->toUid, ack.toUid = message->fromUid, ack.ackMsgId = message->msgId;
      // Temporary messages have their own notification and receipt (tmp_notify and ack_tmp), so
      // the flag must be passed on.
      ack.isTmpMsg = message->isTmpMsg;
      msg.msgAck(ack, nullptr);
    }
  }
  void onAck(const SocketDataAgent& agent) { signs += "ack " + agent.as<MsgAckNotify>()->ackMsgid; }
  void onControl(const SocketDataAgent& agent) {
    const auto* const item = agent.as<MsgSendCmNotify>();
    // A read mark carries the id of the message, as in "read 77". Any other type is recorded as
    // typing.
    signs += item->type == MsgCmTypes::MSG_CM_TYPE_READ ? "read " + item->cmData.toString() : QString("typing");
  }

  // The default sender is looked up at each call, so it follows the latest login. Only the code of
  // the answer is returned.
  int send(quint64 to, const char* id, bool toStranger = false, const QString& from = Control::getInstance().uid) {
    MsgSendReq item;
    item.fromUid = from, item.toUid = QString::number(to), item.msgId = id;
    item.msgData = "你好", item.isTmpMsg = toStranger;
    return ask(msg, &IMsg::sendMsg, item).code;
  }
  // Fetches the stored messages in pages of this size.
  void drain(quint32 count, int mostPages = 1000) {
    // The messages themselves reach onMessage; the answer holds only their count and the position
    // of the last one. That position goes into the next request, which acknowledges the page
    // before it. A full drain ends with an empty page, so its last messages are acknowledged too.
    // If mostPages ends the loop, the last page fetched is still waiting.
    MsgGetOffLineReq item;
    item.count = count;
    for (int page = 0; page < mostPages; ++page) {
      const auto answer = ask(msg, &IMsg::getOfflineMsg, item);
      const auto* const next = answer.as<MsgGetOffLineResp>();
      ASSERT_TRUE(next);
      if (next->count == 0) return;
      item.startID = next->lastMsgId, item.startTime = next->lastMsgTime;
    }
  }
  QStringList texts() const {
    QStringList texts;
    // Takes the text between the first <text c=" and the next quote, with entities left as they
    // are. A body without such an element adds an empty string, so the indexes still match those
    // of heard.
    for (const auto& one : heard) texts += one.msgData.section("<text c=\"", 1, 1).section('"', 0, 0);
    return texts;
  }

  IMsg& msg = IMSocket::msg();
  bool acknowledges = true;
  std::vector<MsgSendNotify> heard;
  std::vector<int> types;
  QStringList signs;
};

TEST_F(Messages, OnlyTheOneLoggedInWritesAndOnlyToThoseHeMay) {
  ASSERT_TRUE(connectNow());
  // Nobody has logged in on this connection yet.
  EXPECT_EQ(send(LIN, "1"), RespErrorCodes::CLIENT_OP_NOT_PERMIT);
  login("fangchan");
  const quint64 other = uidOf("zhaopin");
  EXPECT_EQ(send(LIN, "1"), OK);
  EXPECT_EQ(send(LIN, "2", false, QString::number(other)), RespErrorCodes::CLIENT_OP_NOT_PERMIT);
  EXPECT_EQ(send(5, "3", true), RespErrorCodes::CLIENT_ERROR);
  // The same receiver refuses an ordinary message but takes a temporary one, because the two are
  // not friends.
  EXPECT_EQ(send(other, "4"), MsgErrorCode::PB_MSG_SEND_RESP_USER_NOT_FRIEND);
  EXPECT_EQ(send(other, "5", true), OK);
  EXPECT_EQ(send(demo::MA_WENBO, "6", true), MsgErrorCode::PB_MSG_SEND_RESP_BLOCK_UIDB);
  // Here the receiver blocks the sender, so that the temporary message that passed before is now
  // refused.
  chat.friends.setBlack(other, uidOf("fangchan"), true);
  EXPECT_EQ(send(other, "7", true), MsgErrorCode::PB_MSG_SEND_RESP_BLOCK_UIDB);
  // Of the messages 4, 5 and 7 to this merchant, only 5 was accepted.
  EXPECT_EQ(chat.mailbox.waiting(other), 1);
}

TEST_F(Messages, TwoMerchantsTalkAndCopiesArriveOnce) {
  login("fangchan");
  const auto other = terminal("zhaopin");
  const quint64 uid = uidOf("zhaopin");
  // Both sends have the same id and both succeed, as the sender can't know whether the first one
  // arrived. The id is the largest 64-bit number, which a signed conversion would spoil.
  for (int copy = 0; copy < 2; ++copy) EXPECT_EQ(send(uid, "18446744073709551615", true), OK);
  const auto arrived = other->hear();
  CMsgPBContent message;
  ASSERT_TRUE(message.ParseFromString(arrived.protocol_content()));
  EXPECT_EQ(arrived.sub_cmd(), "tmp_notify");
  EXPECT_EQ(message.from_uid(), uidOf("fangchan"));
  EXPECT_EQ(message.msgid(), UINT64_MAX);
  EXPECT_EQ(message.msg_data(), "你好");
  EXPECT_EQ(message.from_source_type(), quint32(ClientType::CLIENT_TYPE_MOBILE));

  CMsgAckContent ack;
  // The receipt names a customer as its sender, but the terminal belongs to the other merchant, so
  // the server must refuse it.
  ack.set_from_uid(LIN), ack.set_to_uid(message.from_uid()), ack.set_ack_msgid(message.msgid());
  EXPECT_EQ(other->ask("ack_tmp", ack, "msg").code(), quint32(RespErrorCodes::CLIENT_OP_NOT_PERMIT));
  ack.set_from_uid(uid);
  // The merchant has sent the message twice, but the server must deliver it only once. So the next thing that arrives
  // is the reply to this request.
  EXPECT_EQ(other->ask("ack_tmp", ack, "msg").sub_cmd(), "ack_tmp");
  EXPECT_TRUE(waitFor([&] { return !signs.isEmpty(); }));
  EXPECT_EQ(chat.mailbox.waiting(uid), 0);
  // A sender that has missed the receipt sends the message again. The server must then repeat the receipt.
  EXPECT_EQ(send(uid, "18446744073709551615", true), OK);
  EXPECT_THAT(signs, ElementsAre("ack 18446744073709551615", "ack 18446744073709551615"));
  EXPECT_EQ(chat.mailbox.waiting(uid), 0);

  MsgSendCmReq typing;
  typing.toUid = QString::number(uid), typing.type = MsgCmTypes::MSG_CM_TYPE_INPUT_STATE;
  typing.cmData = QVariantMap{{"input", true}};
  EXPECT_EQ(ask(msg, &IMsg::sendCm, typing).code, OK);
  CMsgCommonReq notice;
  ASSERT_TRUE(notice.ParseFromString(other->hear().protocol_content()));
  // The control data travels as AMF3, and must decode to the same map that was sent.
  EXPECT_EQ(Amf3::decode(QByteArray::fromStdString(notice.data()))->value, typing.cmData);
}

TEST_F(Messages, WhatWaitsIsNeitherLostNorRepeated) {
  const quint64 merchant = uidOf("fangchan");
  for (int i = 1; i <= 7; ++i) chat.customers.say(LIN, merchant, QString::number(i));
  login("fangchan");
  // The connection breaks after the second page, when the messages of the first page are acknowledged, but those of the
  // second are not.
  drain(3, 2);
  EXPECT_THAT(texts(), ElementsAre("1", "2", "3", "4", "5", "6"));
  // Seven messages less the three of the first page. Messages 4 to 6 were heard but not
  // acknowledged, so they come again after the next login.
  EXPECT_EQ(chat.mailbox.waiting(merchant), 4);
  EXPECT_THAT(types, testing::Each(int(SocketDataAgent::OFFLINE)));
  heard.clear();
  login("fangchan");
  drain(3);
  EXPECT_THAT(texts(), ElementsAre("4", "5", "6", "7"));

  // The server keeps live messages, too, until they are acknowledged.
  heard.clear();
  acknowledges = false;
  chat.customers.say(LIN, merchant, "8");
  ASSERT_TRUE(waitFor([&] { return heard.size() == 1; }));
  login("fangchan");
  acknowledges = true;
  chat.customers.say(LIN, merchant, "9");
  // The receipt for "9" reaches the server after the message is heard. Without waiting for it,
  // drain() could fetch "9" a second time. Only "8" may be left.
  ASSERT_TRUE(waitFor([&] { return heard.size() == 2 && chat.mailbox.waiting(merchant) == 1; }));
  drain(5);
  // The drain before this login has acknowledged "8", so the second drain must add nothing.
  login("fangchan");
  drain(5);
  EXPECT_THAT(texts(), ElementsAre("8", "9", "8"));
  EXPECT_EQ(heard[0].msgId, heard[2].msgId);
}

TEST_F(Messages, AFloodOverABreakingLineArrivesInOrder) {
  constexpr int COUNT = 5000;
  chat.customers.pace.flood = COUNT;
  login("fangchan");
  // The first request for stored messages starts the customers, so one page is enough to set off
  // the flood.
  drain(100, 1);
  // Each round waits for 1000 more messages than were there when it began, or for the full count,
  // then cuts the connection and fetches what was missed. This makes five rounds at most, and
  // fewer if drain() brings many at once.
  for (size_t next = 1000; heard.size() < COUNT; next = heard.size() + 1000) {
    ASSERT_TRUE(waitFor([&] { return heard.size() >= std::min<size_t>(next, COUNT); }));
    server.sessions(uidOf("fangchan"))[0]->reset();
    login("fangchan");
    drain(100);
  }
  drain(100);
  EXPECT_EQ(chat.mailbox.waiting(uidOf("fangchan")), 0);
  // Message ids count up for each customer separately, and some messages may have come twice.
  std::map<QString, std::map<quint64, int>> talks;
  // Worked out once, because texts() goes through all messages on each call.
  const QStringList bodies = texts();
  // The body's digits are the number of the message. Keys are numeric, so id 10 sorts after 9, and
  // a message that came twice takes one entry.
  for (size_t i = 0; i < heard.size(); ++i)
    talks[heard[i].fromUid][heard[i].msgId.toULongLong()] =
        QString(bodies[qsizetype(i)]).remove(QRegularExpression("\\D")).toInt();
  std::set<int> all;
  for (const auto& [customer, talk] : talks)
    for (int last = 0; const auto& [id, number] : talk) {
      // exchange() returns the previous number and stores this one. Numbers 4, 9, 12 are checked
      // as 4 > 0, 9 > 4 and 12 > 9; last starts again at 0 for each customer.
      EXPECT_GT(number, std::exchange(last, number)) << customer.toStdString();
      all.insert(number);
    }
  // Each number must be there, so a message lost on the way shows up as a smaller set.
  EXPECT_EQ(all.size(), COUNT);
}

TEST_F(Messages, CustomersWriteTheBodyThatEveryClientReads) {
  login("fangchan");
  const quint64 merchant = uidOf("fangchan");
  // Returns the body of the first message that the line produces. If none comes, the result is
  // empty, so the checks fail without reading from an empty list.
  const auto body = [&](const QJsonValue& line) {
    heard.clear();
    chat.customers.say(LIN, merchant, line);
    EXPECT_TRUE(waitFor([&] { return !heard.empty(); }));
    return heard.empty() ? QString() : heard[0].msgData;
  };
  // /wx and /hi become faces, but "/w " and the final slash match no face and remain text. An
  // empty text element stands between two adjacent faces, and the body ends with a line break of
  // its own.
  EXPECT_EQ(body("a<b &\"x/w /wx/hi/"), R"(<msg n="小林找房">
  <font n="宋体" s="12" b="0" i="0" ul="0" c="#000000"/>
  <text c="a&lt;b &amp;&quot;x/w "/>
  <face n="face24"/>
  <text c=""/>
  <face n="face20"/>
  <text c="/"/>
  <text c="&#xA;"/>
</msg>)");
  const QString picture = body(QJsonObject{{"picture", "plan.jpg"}});
  // The 32 characters are the name under which the picture can be fetched from the web server.
  const auto image = QRegularExpression("<capimg s=\"(\\w{32})\" w=\"640\" h=\"480\"/>\n").match(picture);
  ASSERT_TRUE(image.hasMatch()) << picture.toStdString();
  EXPECT_FALSE(web.chatPicture(QString::number(merchant), image.captured(1)).isEmpty());
  const auto sound = QRegularExpression("/>\n  <voice s=\"(\\w{32})\" t=\"6020\"/>\n  <text c=\"&#xA;\"/>\n</msg>$")
                         .match(body(QJsonObject{{"voice", "weekend.amr"}, {"milliseconds", 6020}}));
  ASSERT_TRUE(sound.hasMatch());
  // AMR files begin with these characters, so the name in the message leads to the recorded sound
  // itself.
  EXPECT_TRUE(chat.voices.find(sound.captured(1)).startsWith("#!AMR"));
}

TEST_F(Messages, CustomersLiveWhileTheMerchantListens) {
  chat.customers.pace = localserver::Pace::instant();
  const quint64 merchant = uidOf("zhaopin");
  QStringList visits;
  const SocketCallback onVisit = [&](const SocketDataAgent& agent) {
    visits += agent.as<WebRemindNotify>()->remindData;
  };
  IMSocket::web().addListener(Iweb::REMIND_NOTIFY, onVisit);
  login("zhaopin");
  settle();
  // No message comes before drain(): the local server creates no messages of customers, not even those with an earlier
  // date, before the merchant requests the stored messages.
  EXPECT_TRUE(heard.empty());
  drain(5);
  EXPECT_EQ(texts().count("赵经理，厨师长的位置还留着吗？"), 1);  // the customer wrote this before the merchant's login
  ASSERT_TRUE(waitFor([&] { return texts().contains("请问今天面试需要带什么？"); }));
  EXPECT_TRUE(signs.contains("typing"));
  EXPECT_TRUE(!visits.isEmpty() && visits[0].contains("<title>陆家嘴店"));
  IMSocket::web().removeListener(Iweb::REMIND_NOTIFY, onVisit);

  heard.clear(), signs.clear();
  EXPECT_EQ(send(demo::LI_LEI, "77"), OK);
  // The reply comes last, so once it is heard, the three signs before it are complete and their
  // order can be checked.
  ASSERT_TRUE(waitFor([&] { return !heard.empty(); }));
  EXPECT_THAT(signs, ElementsAre("ack 77", "read 77", "typing"));
  EXPECT_EQ(heard[0].fromUid, demo::LI_LEI);

  // A customer who is offline receives the message when they are back.
  chat.customers.pace.away = 100000;
  chat.customers.leave(demo::LI_LEI);
  signs.clear();
  // The server accepts the message although the customer is away; the receipt and the read mark
  // come only after comeBack().
  EXPECT_EQ(send(demo::LI_LEI, "78"), OK);
  settle();
  EXPECT_TRUE(signs.isEmpty());
  chat.customers.comeBack(demo::LI_LEI);
  // The second message heard is the reply to 78. The mailbox is empty once the merchant's receipt
  // for it has arrived.
  EXPECT_TRUE(waitFor([&] { return heard.size() == 2 && chat.mailbox.waiting(merchant) == 0; }));
  EXPECT_TRUE(signs.contains("read 78"));
}

TEST_F(Messages, PostsCallsAndFilesReachTheOtherMerchant) {
  login("fangchan");
  const auto other = terminal("zhaopin");
  const QString self = Control::getInstance().uid, uid = QString::number(uidOf("zhaopin"));
  // The argument is an empty message that only selects the type; the next notification is parsed
  // into this copy.
  const auto next = [&](auto message) {
    EXPECT_TRUE(message.ParseFromString(other->hear().protocol_content()));
    return message;
  };
  WebRecommendPostReq post;
  post.fromUid = "5", post.toUid = uid, post.recommendData = "<info/>";
  EXPECT_EQ(ask(IMSocket::web(), &Iweb::recommendPost, post).code, RespErrorCodes::CLIENT_OP_NOT_PERMIT);
  post.fromUid = self;
  EXPECT_EQ(ask(IMSocket::web(), &Iweb::recommendPost, post).code, OK);
  EXPECT_EQ(next(proto::web::CWebRecommendPostContent()).recommend_data(), "<info/>");

  MediaStartReq start;
  start.uid = uid, start.mediaType = 2;
  EXPECT_EQ(ask(IMSocket::media(), &IMedia::start, start).code, OK);
  const auto call = next(proto::media::CMediaStartNotify());
  std::optional<MediaInfoData> answer;
  const SocketCallback onAnswer = [&](const SocketDataAgent& agent) { answer = *agent.as<MediaInfoData>(); };
  IMSocket::media().addListener(IMedia::ACK_NOTIFY, onAnswer);
  proto::media::CMediaAckReq ack;
  ack.set_to_uid(call.from_uid()), ack.set_ack_code(1);
  // The uid alone is not enough to answer a call: without the session from the call's
  // notification, the server refuses.
  EXPECT_EQ(other->ask("ack", ack, "media").code(), quint32(RespErrorCodes::CLIENT_OP_NOT_PERMIT));
  ack.set_session(call.session());
  proto::media::CMediaAckResp servers;
  ASSERT_TRUE(servers.ParseFromString(other->ask("ack", ack, "media").protocol_content()));
  ASSERT_TRUE(waitFor([&] { return answer.has_value(); }));
  IMSocket::media().removeListener(IMedia::ACK_NOTIFY, onAnswer);
  EXPECT_EQ(answer->fromUid, uid);
  // What the server calls the answering side's own stream must be the peer's stream for the
  // caller.
  EXPECT_EQ(answer->peerMedia->mediaStreamId.toStdString(), servers.self_info().stream_id());
  EXPECT_EQ(answer->selfMedia->port, 1935);

  FileSendReq file;
  file.fromUid = self, file.toUid = uid, file.name = "合同.pdf", file.md5 = "0aff";
  EXPECT_EQ(ask(IMSocket::file(), &IFile::sendFile, file).code, OK);
  EXPECT_EQ(other->hear().cmd(), "file");
}

}  // namespace
}  // namespace velmora
