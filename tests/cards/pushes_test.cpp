/*
 * Sends pushes from the local server to the app and compares what comes of them: the rows in the
 * list of system messages, the events that reach PushEar, and the receipts that the server gets
 * back. A push may be delivered again, fail to be stored or be of a kind that is not listed. The
 * tests call listed() before they look at the receipts or at PushEar, because listed() first gives
 * the app a second to handle what was sent.
 */
#include "CardStory.h"
#include "contacts/NoticeKeeper.h"
#include "events/ChatListEvent.h"
#include "localserver/chat/PayResults.h"
#include "model/RechargeInfoVO.h"
#include "msg/Msg.pb.h"
#include "mvc/Configuration.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Records two of the kinds of pushes that the app's features receive: payment results, and notices of job applications.
struct PushEar : AbstractLogicModel {
  void payment(const std::shared_ptr<RechargeInfoVO>& result) { payments.push_back(*result); }
  void recruitment(const QString& document) { notices += document; }

  std::vector<RechargeInfoVO> payments;
  QStringList notices;
};

class Pushes : public CardStory {
 protected:
  void SetUp() override {
    CardStory::SetUp();
    Configuration document;
    document.bean<PushEar>("pushEar")
        .on(ChatEvent::RECHARGE_MESSAGE_REVICE, &PushEar::payment)
        .on(ChatListEvent::RECEIVE_ZP_SYSTEM_MESSAGE, &PushEar::recruitment);
    document.init();
    ear = Framework::getInstance().bean<PushEar>("pushEar");
    // `before_` is still 0 here, so listed() returns the whole list, with the messages that were
    // there before the test.
    before_ = listed().size();
  }

  // Returns the system messages that have come since the test began, newest first.
  std::vector<std::shared_ptr<SystemMessage>> listed() {
    wait(1);
    auto all = Framework::getInstance().bean<UserInfo>("userInfo")->systemMsgListData->toVector();
    // New messages are at the front, so cutting the tail removes the old ones: with 3 old and 2
    // new messages, 5 - 3 = 2 remain. A test must not delete old messages, since the unsigned
    // subtraction would wrap around.
    all.resize(all.size() - before_);
    return all;
  }
  QStringList receipts() { return server["user.pay_result_ack"].values("data"); }
  localserver::PayResults& pay() { return server.get<localserver::PayResults>(); }

  std::shared_ptr<PushEar> ear;

 private:
  size_t before_ = 0;
};

TEST_F(Pushes, APayResultIsAcknowledgedEachTimeAndTakenOnce) {
  const QString charge = pay().report(demo::BROKER.uid, "159-17", 12.5);
  pay().repeat(charge);
  EXPECT_THAT(listed(), SizeIs(1));
  const QString receipt = "<root>\n  <result>success</result>\n  <message_id>1</message_id>\n</root>";
  // Both deliveries are acknowledged with the same message id, although only one message is listed
  // and one payment is taken.
  EXPECT_THAT(receipts(), ElementsAre(receipt, receipt));
  ASSERT_THAT(ear->payments, SizeIs(1));
  EXPECT_TRUE(ear->payments[0].succeeded());
  EXPECT_EQ(ear->payments[0].order_id, "159-17");
  EXPECT_EQ(ear->payments[0].total_fee, 12.5);

  restart();
  tap("消息");
  see("用户通知:充值成功");
  ASSERT_THAT(listed(), SizeIs(1));
  // With its row gone, the list no longer shows that this payment was handled. The repeated push
  // must still be recognised, also after the restart, and still gets its receipt, the third.
  Framework::getInstance().bean<UserInfoManager>("userInfoManager")->deleteSystemMessage(listed()[0]);
  pay().repeat(charge);
  EXPECT_THAT(listed(), IsEmpty()) << "he would think that he has paid twice";
  EXPECT_THAT(receipts(), SizeIs(3));
}

TEST_F(Pushes, APayResultThatCannotBeStoredGetsNoReceipt) {
  // The trigger makes SQLite abort each insert into this table, as if there were no room. As a
  // TEMP trigger it is not written to the database file.
  ASSERT_TRUE(userTable().write(
      "CREATE TEMP TRIGGER no_room BEFORE INSERT ON friendrequest BEGIN SELECT RAISE(ABORT, 'full'); END"));
  const QString charge = pay().report(demo::BROKER.uid, "159-17", 30);
  EXPECT_THAT(listed(), IsEmpty());
  EXPECT_THAT(receipts(), IsEmpty());
  log.errors.clear();

  ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));
  pay().repeat(charge);
  EXPECT_THAT(listed(), SizeIs(1));
  EXPECT_THAT(receipts(), SizeIs(1));
  // One event in total, over the failed delivery and the repeated one.
  EXPECT_THAT(ear->payments, SizeIs(1));
}

// Unlike in the test above, the server repeats nothing here. The app itself has to keep both
// messages and try again to store them.
TEST_F(Pushes, WhatCameLiveOnAFullDiskIsListedOnceThereIsRoom) {
  ASSERT_TRUE(userTable().write(
      "CREATE TEMP TRIGGER no_room BEFORE INSERT ON friendrequest BEGIN SELECT RAISE(ABORT, 'full'); END"));
  chatServer().messages.push(demo::BROKER.uid, 1, "<m><title>维护</title></m>");
  pay().report(demo::BROKER.uid, "159-17", 30);
  // Long enough for more than one try to fail, which must not make the app drop the messages.
  wait(2 * NoticeKeeper::STORE_AGAIN_MS / 1000);
  EXPECT_THAT(listed(), IsEmpty());
  log.errors.clear();

  ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));
  wait(NoticeKeeper::STORE_AGAIN_MS / 1000);
  QStringList rows;
  for (const auto& message : listed()) rows += message->summary();
  // The payment result was sent last, so it comes first.
  EXPECT_THAT(rows, ElementsAre("用户通知:充值成功", "网站公告:维护"));
  EXPECT_THAT(receipts(), SizeIs(1));
}

TEST_F(Pushes, AnAnnouncementThatComesAgainIsListedOnce) {
  proto::msg::CPushMsgPBContent push;
  push.set_msg_type(1);
  push.set_time(1'700'000'000);
  // The time is the same in all four pushes, so the last two equal the first two. As the titles
  // alternate, a comparison with only the latest push would not notice the repetition.
  for (const char* title : {"维护", "升级", "维护", "升级"}) {
    push.set_msg_data(std::string("<m><title>") + title + "</title></m>");
    chatServer().mailbox.tell(demo::BROKER.uid, "msg", "push_notify", push);
  }
  EXPECT_THAT(listed(), SizeIs(2));
}

TEST_F(Pushes, EachKindGoesItsWay) {
  const QString recruitment = "<m tid='003'><title>简历</title></m>";
  const std::pair<int, QString> PUSHES[] = {
      {1, "<m><title>维护</title><body>今<b>晚</b></body><url type='0'>http://a.example/1</url></m>"},
      {2, "<m tid='007'><title>提醒</title><url type='1'>http://a.example/2</url></m>"},
      {2, recruitment},
      {2, "<m tid='004'/>"},
      {2, "<m tid='101'/>"},
      {3, "<m><title>简历</title></m>"},
      {4, "<m><title>没有结果</title></m>"},
      {1, "<m><title>"}};
  for (const auto& [type, document] : PUSHES) chatServer().messages.push(demo::BROKER.uid, quint32(type), document);
  QStringList rows;
  for (const auto& message : listed()) rows += message->summary() + '|' + message->note + '|' + message->linkUrl;
  // Only two of the eight pushes are listed. The tags inside the body are dropped while their text
  // stays, so the note reads "今晚". The link with type 0 is kept, and the one with type 1 is left
  // empty.
  EXPECT_THAT(rows, ElementsAre("用户通知:提醒||", "网站公告:维护|今晚|http://a.example/1"));
  // The notice with tid 003 is handed on as the whole document, unparsed, and gets no row in the
  // list.
  EXPECT_THAT(ear->notices, ElementsAre(recruitment));
  EXPECT_THAT(receipts(), IsEmpty());
}

}  // namespace
}  // namespace velmora
