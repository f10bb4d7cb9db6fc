#include "CardStory.h"
#include "localserver/chat/OrdersService.h"
#include "model/ResourceDirectory.h"
#include "model/Settings.h"
#include "orders/Orders.pb.h"
#include "pictures/JpegFile.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/ContactsProxy.h"
#include "test_support/FullDisk.h"

namespace velmora {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

class Orders : public CardStory {
 protected:
  static constexpr char WISH[] = "求租双井附近一居室";

  void release(int metres = 2500) {
    server.get<localserver::OrdersService>().release(*server.get<localserver::People>().find(LIN), metres);
    wait(0.5);
  }
  void nextStateIs(int state, int rest = 0) {
    proto::orders::COrdersGetResp reply;
    reply.set_state(state);
    reply.set_rest(rest);
    server["orders.get"].next().say(QByteArray::fromStdString(reply.SerializeAsString()));
  }
  void openOrder(int rest = 120) {
    release();
    nextStateIs(0, rest);
    openChat();
  }
  void showMessageTab() {
    tap("消息");
    if (shows(icon("guideFindHouseList.png"))) tap(icon("guideFindHouseList.png"));
  }
  void record() {
    const QString file =
        ResourceDirectory::getUserDictoryByType(QString::number(demo::BROKER.uid), ResourceType::VOICE) + "new.amr";
    ASSERT_EQ(storeFile(Settings::instance().dataPath() + '/' + file, "#!AMR\nxxxx"), "");
    chat().request(ChatEvent::START_UPLOAD_VOICE, UploadVoiceVo{file, 2000});
    wait(1);
  }
  static std::shared_ptr<MsgVoiceData> voice() {
    const auto message = chat().messageData->find([](const MsgItem& one) { return one.msgVoiceData != nullptr; });
    return message ? message->msgVoiceData : nullptr;
  }
  void waitForHint(const QString& text, double seconds = PATIENCE) {
    waitUntil([&] { return hint().split('\n').contains(text); }, seconds);
  }
  void breakLine() {
    for (const auto& session : server.get<localserver::IMServer>().sessions()) session->reset();
  }
  localserver::Route rush() { return server["orders.rush"]; }
};

TEST_F(Orders, OneAnswerIsTakenUntilTheCustomerWrites) {
  openOrder(125);
  see("距离您2.5千米的找房需求, 赶紧应答！");
  see("剩余 2分");
  see("帖子");
  EXPECT_EQ(server["msg.ack"].count() + server["msg.ack_tmp"].count(), 0);

  write("我有合适的房子");
  see(QiangdanStatus::ACCEPTED);
  EXPECT_FALSE(shows("剩余"));
  EXPECT_EQ(chat().messageData->at(2)->msgid, rush().last().value("msgid"));
  write("在吗");
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_EQ(typed(), "在吗");
  EXPECT_THAT(rush().values("msg_data"), ElementsAre(Holds("我有合适的房子")));
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("我有合适的房子")));

  for (const int state : {2, 1}) {  // 2: the order has expired. 1: enough brokers have answered.
    leaveChat();
    nextStateIs(state);
    openChat();
    EXPECT_EQ(shows(QiangdanStatus::ACCEPTED), state == 1);
  }
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  write("下午看房？");
  EXPECT_THAT(sent(), ElementsAre(Holds("下午看房？")));
  EXPECT_EQ(rush().count(), 1);
  EXPECT_THAT(reported("djj_recv_user_reply"), SizeIs(1));
  EXPECT_THAT(reported("djj_requirent_reply"), SizeIs(1));
}

TEST_F(Orders, WhoseAnswerIsOnItsWayDoesNotReadThatHeIsTooLate) {
  for (const int state : {1, 2}) {
    openOrder(1800);
    rush().next().hold();
    state == 1 ? write("我有合适的房子") : record();
    leaveChat();
    nextStateIs(state);
    openChat();
    wait(1);
    rush().release();
    see(QiangdanStatus::ACCEPTED);
    EXPECT_FALSE(shows(QiangdanStatus::FULL) || shows(QiangdanStatus::EXPIRED)) << state;
    leaveChat();
  }
}

TEST_F(Orders, ANewOneOpensNoPanelUnderTheFingerOfWhoWritesOrTalks) {
  openOrder();
  see("帖子");
  for (const bool isWriting : {true, false}) {
    tap(a<TextField>());
    ASSERT_FALSE(shows("帖子"));
    if (!isWriting) stage().setFocus(nullptr);
    nextStateIs(0, 120);
    release();
    wait(1);
    EXPECT_EQ(shows("帖子"), !isWriting);
  }

  tap(icon("voice.png"));
  const QPointF button = chat().chatViewOperate->msgVoiceBtn->toStage({20, 20});
  stage().touchDown(button);
  nextStateIs(0, 120);
  release();
  wait(1);
  EXPECT_FALSE(shows("帖子")) << "he talks";
  stage().touchUp(button);
}

TEST_F(Orders, AMessageThatOnlySaysSoIsNone) {
  chatServer().messages.write(LIN, demo::BROKER.uid, "<msg><text c='在吗'/><isDjj>true</isDjj><oid>17</oid></msg>");
  openChat();
  write("在的");
  EXPECT_THAT(sent(), ElementsAre(Holds("在的")));
  EXPECT_EQ(rush().count() + server["orders.get"].count(), 0);
}

TEST_F(Orders, TheTipTellsTheDistanceOrWhyNothingCanBeDone) {
  const struct {
    int metres, state;
    const char* tip;
  } CASES[] = {{999, 0, "距离您999米的找房需求, 赶紧应答！"},
               {1000, 0, "距离您1.0千米的找房需求, 赶紧应答！"},
               {0, 0, "来自OrvaneAPP的找房需求，赶紧应答！"},
               {5, 1, QiangdanStatus::FULL},
               {5, 2, QiangdanStatus::EXPIRED}};
  openChat();
  for (const auto& one : CASES) {
    server["orders.get"].mend();
    nextStateIs(one.state, 3700);
    release(one.metres);
    EXPECT_EQ(lines().last(), one.tip);
    EXPECT_EQ(texts().count("剩余 1时"), one.state == 0);
  }
  for (const bool isFull : {true, false}) {
    server["orders.get"].next().refuse(isFull ? OrdersRushCode::USERS_MAX : OrdersRushCode::EXPIRED);
    release();
    EXPECT_EQ(lines().last(), isFull ? QiangdanStatus::FULL : QiangdanStatus::EXPIRED);
  }
  server["orders.get"].next().refuse();
  release();
  EXPECT_EQ(hint(), "网络不给力哦～～");
  EXPECT_THAT(lines().last(), Holds(WISH));
}

TEST_F(Orders, ARefusedTextComesBackIntoTheFieldAndOneThatFailsStaysAsUnsent) {
  openOrder();
  const std::tuple<int, const char*, const char*> refusals[] = {{409012, QiangdanStatus::WAITING, "<djjtype>2<"},
                                                                {409011, QiangdanStatus::FULL, "<djjtype>3<"},
                                                                {409013, QiangdanStatus::EXPIRED, "<djjtype>4<"}};
  for (const auto& [code, words, state] : refusals) {
    rush().next().refuse(code);
    write(" <还在>找吗");
    waitForHint(words);
    EXPECT_EQ(typed(), " <还在>找吗");
    // The message list shows the order's state, too.
    EXPECT_THAT(ContactsProxy::getInstance().check_contacts(2).back().preview, Holds(state));
  }
  EXPECT_FALSE(shows("剩余"));
  EXPECT_THAT(lines(), Not(testing::Contains(Holds("找吗"))));
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH)));

  rush().next().fail(400000);
  write(typed());
  see("消息发送失败，请重新发送");
  EXPECT_EQ(typed(), "");
  EXPECT_EQ(rush().count(), 4);
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, AnAnswerStandsInTheChatHoweverLateItsReplyIs) {
  openOrder();
  rush().next().hold();
  write("我有合适的房子");
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  leaveChat();
  rush().release();
  EXPECT_EQ(hint(), QString("“小林找房”") + QiangdanStatus::ACCEPTED);
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("我有合适的房子"), Holds("好的")));
  showMessageTab();
  see("好的");
}

TEST_F(Orders, AnAnswerThatWasOnItsWayWhenTheAppEndedIsThereAsUnsent) {
  openOrder(1800);
  rush().next().hold();
  write("今天看房？");
  restart();
  openChat();
  EXPECT_THAT(lines(), testing::IsSupersetOf({"今天看房？", "消息发送失败，请重新发送"}));
  EXPECT_FALSE(shows(QiangdanStatus::ACCEPTED));
  // The answer has reached the customer, and the order accepts no second one.
  write("明天看房？");
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_EQ(typed(), "明天看房？");
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("今天看房？")));
  leaveChat();
  showMessageTab();
  see("今天看房？");
}

TEST_F(Orders, AnAnswerThatIsRefusedAfterSilenceLeavesTheLogOnceThereIsRoom) {
  openOrder(1800);
  rush().next().silent();
  rush().after(1).next().refuse(409013);
  write("我有合适的房子");
  {
    const FullDisk disk;
    waitForHint(QiangdanStatus::EXPIRED, 60);
  }
  log.errors.clear();
  EXPECT_EQ(typed(), "我有合适的房子");
  wait(11);
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH)));
}

TEST_F(Orders, ARefusedCardStaysAndGoesOutAsAMessageOnceTheCustomerHasWritten) {
  openOrder();
  rush().next().refuse(409011);
  pick(RENTAL_TITLE);
  see("消息发送失败，请重新发送");
  EXPECT_EQ(typed(), "");
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  pick(RENTAL_TITLE);
  waitUntil([this] { return sent().size() == 1; }, 10);
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("好的"), Holds(RENTAL_TITLE)));
}

TEST_F(Orders, ARecommendationAnswersOneWithItsListingAlone) {
  release();
  openChat({.zntjData = ChatViewInfo::Recommendation{RENTAL, WISH, "租房", {}, "这套很合适"}});
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_EQ(typed(), "这套很合适");
  EXPECT_EQ(lines().last(), QiangdanStatus::ACCEPTED);
}

TEST_F(Orders, APictureAndAVoiceThatWereOnTheirWayWhenTheAppEndedAreThereAsUnsent) {
  openOrder();
  album += photo();
  rush().next(2).hold();
  tap("图片");
  waitUntil([this] { return rush().held() == 1; }, 60);
  record();
  restart();
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("<capimg"), Holds("<voice")));
  openChat();
  see("消息发送失败，请重新发送");
  EXPECT_EQ(voice()->voiceStatus, MsgVoiceData::SEND_FAILED);
  EXPECT_FALSE(shows(QiangdanStatus::ACCEPTED));
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, ThoseThatAnEarlierVersionStoredTakeTheirAnswersAfterAnUpdate) {
  release();
  ASSERT_TRUE(userTable().write("UPDATE msglog SET msgid = '1766761200000', reserve1 = '1766761200000'"));
  ASSERT_TRUE(userTable().write("DELETE FROM keyValue WHERE key = 'house_orders_named'"));
  restart();
  const QString forged = stored().value(0);
  openChat();
  write("我有合适的房子");
  see(QiangdanStatus::ACCEPTED);
  EXPECT_EQ(rush().count(), 1);

  // A customer's message that copies an order's content is not taken for an order.
  chatServer().messages.write(LIN, demo::BROKER.uid, forged);
  wait(1);
  restart();
  openChat();
  write("在的");
  EXPECT_THAT(sent(), ElementsAre(Holds("在的")));
}

TEST_F(Orders, OneThatComesAsAnsweredTakesHisAnswer) {
  proto::orders::COrdersReleaseNotify notice;
  notice.set_oid("a");
  notice.set_msg_data("<msg><text c='求租'/><djjtype>2</djjtype></msg>");
  notice.set_release_uid(LIN);
  server.get<localserver::IMServer>().notify(demo::BROKER.uid, "orders", "release_notify", notice);
  wait(1);
  openChat();
  write("我有合适的房子");
  wait(1);
  EXPECT_THAT(rush().values("msg_data"), ElementsAre(Holds("我有合适的房子")));
  // Clear the server's complaints about this order, which exists only in the notice that the test has sent.
  server.calls.complaints.clear();
}

TEST_F(Orders, AFailedAnswerIsToldAlsoInAWindowThatNeverKnewTheOrder) {
  openOrder();
  rush().next().hold();
  rush().next().refuse(409011);
  write("我有合适的房子");
  chatServer().customers.say(LIN, demo::BROKER.uid, "在吗");
  leaveChat();
  openChat();
  rush().release();
  waitForHint(QString("“小林找房”") + QiangdanStatus::FULL);
  EXPECT_EQ(typed(), "我有合适的房子");
}

TEST_F(Orders, WhatIsRefusedAfterHeHasLeftWaitsForHim) {
  openOrder();
  rush().next().hold();
  rush().next().refuse(409011);
  write("我有合适的房子");
  leaveChat();
  showMessageTab();
  see("我有合适的房子");
  rush().release();
  waitForHint(QString("“小林找房”") + QiangdanStatus::FULL);
  see(WISH);
  see("[应答已满]");
  openChat();
  EXPECT_EQ(typed(), "我有合适的房子");
}

TEST_F(Orders, AnAnswerThatIsLostWithItsLineGoesOutOnTheNextAndReachesHimOnce) {
  // In the first round, the broker's answers do not reach the service; in the second, only the service's replies are
  // lost.
  for (const bool isHeard : {false, true}) {
    SCOPED_TRACE(isHeard);
    const int before = rush().count();
    openOrder(1800);
    isHeard ? rush().next(2).hold() : rush().next(2).silent();
    write("我有合适的房子");
    write("随时看房");
    waitUntil([&] { return rush().count() == before + 2; });
    breakLine();
    waitUntil([] { return typed() == "随时看房"; }, 20);
    see(QiangdanStatus::ACCEPTED);
    EXPECT_THAT(lines(), testing::Contains("我有合适的房子"));
    EXPECT_FALSE(shows("消息发送失败，请重新发送"));
    chat().chatViewOperate->setText({});
    chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
    leaveChat();
  }
  EXPECT_THAT(stored(), SizeIs(6));
}

TEST_F(Orders, WhatHeWritesAndSaysBehindAnAnswerWithoutAReplyIsKept) {
  openOrder(1800);
  rush().hold();
  write("我有合适的房子");
  write("随时看房");
  record();
  write("带上合同");
  EXPECT_THAT(lines(), testing::IsSupersetOf({"我有合适的房子", "随时看房", "带上合同"}));
  chat().chatViewOperate->msgInputTxt->insertText("？");
  rush().release();
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_EQ(typed(), "随时看房带上合同？");
  ASSERT_TRUE(voice());
  EXPECT_EQ(voice()->voiceStatus, MsgVoiceData::SEND_FAILED);
}

TEST_F(Orders, WhatWasLostBeforeTheCustomerWroteIsAMessageLikeAnyOther) {
  openOrder(1800);
  rush().next().silent();
  write("我有合适的房子");
  write("随时看房");
  see(QiangdanStatus::ACCEPTED);
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  wait(60);
  EXPECT_THAT(sent(), ElementsAre(Holds("我有合适的房子")));
  EXPECT_EQ(typed(), "");
}

// The broker answers an order four times. In the first round, the service refuses all four answers, as if the broker
// had answered on another phone before. In the second round, it accepts only the first one.
TEST_F(Orders, OfSeveralAnswersThatAreRefusedAtOnceEachComesBackInItsPlace) {
  for (const bool isFirstTaken : {false, true}) {
    SCOPED_TRACE(isFirstTaken);
    openOrder(1800);
    rush().next(4).hold();
    if (!isFirstTaken) rush().next(4).refuse(409012);
    for (const char* const text : {"一", "二", "三", "四"}) write(text);
    waitUntil([this] { return rush().held() == 4; });
    for (const int index : {1, 2, 0, 0}) {
      rush().release(index);
      wait(0.1);
    }
    waitForHint(QiangdanStatus::WAITING);
    EXPECT_EQ(typed(), isFirstTaken ? "二三四" : "一二三四");
    EXPECT_EQ(lines().contains("一"), isFirstTaken);
    EXPECT_FALSE(shows("消息发送失败，请重新发送"));
    chat().chatViewOperate->setText({});
    chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
    leaveChat();
  }
}

TEST_F(Orders, ARefusalIsToldAlsoIfHeLeavesTheChatAtOnce) {
  openOrder();
  rush().next().refuse(409011);
  write("我有合适的房子");
  waitUntil([] { return !typed().isEmpty(); });
  tap("返回");
  waitForHint(QiangdanStatus::FULL);
}

TEST_F(Orders, ATextThatComesBackLateStandsInFrontOfTheNewOneAndNotInIt) {
  openOrder(1800);
  rush().next(2).refuse(409012);
  write("好");
  waitForHint(QiangdanStatus::WAITING);
  rush().next().hold();
  write(typed() + "，随时");
  chat().chatViewOperate->msgInputTxt->insertText("好的，明天见");
  rush().release();
  waitUntil([] { return typed() != "好的，明天见"; }, 10);
  EXPECT_EQ(typed(), "好，随时好的，明天见");
}

TEST_F(Orders, HisCustomerGetsWhatHeHasCorrectedAfterSilence) {
  openOrder(1800);
  rush().silent();
  write("月租650元");
  waitUntil([this] { return shows("消息发送失败，请重新发送"); }, 200);
  rush().mend();
  const int before = rush().count();
  write("月租6500元");
  see(QiangdanStatus::ACCEPTED);
  EXPECT_THAT(rush().values("msg_data").mid(before), ElementsAre(Holds("月租6500元")));
}

TEST_F(Orders, AnAnswerThatSeemedLostIsKnownToBeThereOnceTheNextOneIsRefused) {
  openOrder(1800);
  rush().hold();
  write("月租650元");
  waitUntil([this] { return shows("消息发送失败，请重新发送"); }, 200);
  rush().mend();
  write("月租6500元");
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_EQ(typed(), "月租6500元");
  EXPECT_FALSE(shows("消息发送失败，请重新发送"));
}

// The broker answers an order twice, and the server's confirmations do not arrive. The app then sends an answer again,
// and the service refuses it, since the order has one already. But the app cannot know which of the two was accepted.
TEST_F(Orders, OfTwoAnswersWhoseRepliesAreLostNoneIsCalledSentAndHeHearsThatOneArrived) {
  for (const bool firstArrives : {false, true})
    for (const bool restarts : {false, true}) {
      SCOPED_TRACE(std::to_string(firstArrives) + std::to_string(restarts));
      openOrder(1800);
      firstArrives ? rush().hold() : rush().silent();
      write("月租650元");
      restarts ? restart() : waitUntil([] { return lines().last() == "消息发送失败，请重新发送"; }, 200);
      rush().mend();
      if (restarts) openChat();
      rush().next().hold();
      write("月租6500元");
      waitUntil([] { return lines().contains(QiangdanStatus::ONE_ARRIVED); }, 60);
      EXPECT_EQ(typed(), "");
      const auto rows = MsglogProxy::getInstance().check_msglog_from_uid(QString::number(LIN), 2);
      for (const MsglogRow& row : rows) EXPECT_EQ(row.unsent, Unsent::MESSAGE) << row.content.toStdString();
      // The order has its one answer now. So a further text is refused, and comes back into the input field.
      write("月租7000元");
      waitForHint(QiangdanStatus::WAITING);
      EXPECT_EQ(typed(), "月租7000元");
      type(a<TextField>(), "");
      leaveChat();
      openChat();
      EXPECT_EQ(lines().last(), QiangdanStatus::ACCEPTED) << "asks for one more";
      chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
      leaveChat();
    }
}

TEST_F(Orders, WhatHeGaveUpAfterSilenceIsNotSentByTheNextStart) {
  openOrder(1800);
  rush().silent();
  write("月租650元");
  waitUntil([this] { return shows("消息发送失败，请重新发送"); }, 200);
  rush().mend();
  const int before = rush().count();
  restart();
  openChat();
  wait(5);
  EXPECT_EQ(rush().count(), before);
  EXPECT_THAT(lines(), testing::IsSupersetOf({"月租650元", "消息发送失败，请重新发送"}));
}

TEST_F(Orders, AVoiceThatTheServiceTakesLateIsShownAsSent) {
  openOrder(1800);
  rush().next().hold();
  record();
  wait(20);
  rush().release();
  see(QiangdanStatus::ACCEPTED);
  EXPECT_EQ(voice()->voiceStatus, MsgVoiceData::READY);
}

TEST_F(Orders, ALateRefusalTakesNoKeyboardFromWhoWritesOn) {
  openOrder(1800);
  rush().next().hold();
  rush().next().refuse(409011);
  write("我有合适的房子");
  tap(a<TextField>());
  const auto field = chat().chatViewOperate->msgInputTxt;
  field->insertText("，明天看房？");
  rush().release();
  waitForHint(QiangdanStatus::FULL);
  EXPECT_TRUE(field->focused());
  EXPECT_EQ(typed(), "我有合适的房子，明天看房？");
}

TEST_F(Orders, ARefusalIsToldOnceHoweverManyCopiesMeetIt) {
  openOrder(1800);
  rush().next(2).late(35'000);
  rush().next(2).refuse(409011);
  write("我有合适的房子");
  leaveChat();
  waitForHint(QString("“小林找房”") + QiangdanStatus::FULL, 50);
  readHints();
  ASSERT_EQ(rush().count(), 2);
  for (int second = 0; second < 40; ++second) {
    wait(1);
    EXPECT_EQ(hint(), "");
  }
}

TEST_F(Orders, TheMessageListTellsOfTheOrderAgainOnceAnAnswerIsRefused) {
  release();
  openChat({.businessData = ChatViewInfo::Footprints{{STUDIO, "建外SOHO"}}});
  tap(icon("quickAnswer.png"));
  rush().next().refuse(409011);
  write("我有合适的房子");
  waitForHint(QiangdanStatus::FULL);
  leaveChat();
  showMessageTab();
  see(WISH);
}

TEST_F(Orders, TheTimeRunsOffScreenAndMayBeExtended) {
  openOrder(30);
  for (int i = 0; i < 12; ++i) chat().showTip("一行");
  wait(10);
  ASSERT_FALSE(shows("剩余"));
  nextStateIs(0, 600);
  wait(20);
  EXPECT_EQ(server["orders.get"].count(), 2);
  tap(icon("djj_time_add.png"));
  wait(61);
  chat().messageList->scrollTo(0);
  see("剩余 8分");
}

TEST_F(Orders, AHouseAnswersWithItsDiscountAlsoBehindAFootprint) {
  release();
  openChat({.businessData = ChatViewInfo::Footprints{{STUDIO, "建外SOHO"}}});
  tap(icon("quickAnswer.png"));
  pick(RENTAL_TITLE, "中介费8折");
  wait(2);
  EXPECT_THAT(lines().mid(3), ElementsAre(RENTAL_TITLE, Holds("此房享受中介费"), QiangdanStatus::ACCEPTED));
  EXPECT_THAT(rush().values("msg_data"), ElementsAre(Holds("co=\"8\"")));
  EXPECT_EQ(postInfo().count(), 1);
  EXPECT_THAT(reported("djj_requirent_reply_house_discount_success"), ElementsAre(Holds("discount=8")));
}

TEST_F(Orders, ADiscountIsToldAlsoWhenOnlyACopyBringsToLightThatItsHouseWasTaken) {
  openOrder(1800);
  rush().next().hold();
  pick(RENTAL_TITLE, "中介费8折");
  waitUntil([this] { return rush().count() == 2; }, 60);
  see("此房享受中介费");
  rush().release();
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds(RENTAL_TITLE), Holds("此房享受中介费")));
  EXPECT_THAT(reported("djj_requirent_reply_success"), SizeIs(1));
}

TEST_F(Orders, AnOrderThatIsNoLongerOpenGetsNoDiscountAndARefusedCardHoldsUpNone) {
  release();
  nextStateIs(2);
  openChat();
  rush().next().refuse(409013);
  for (int i = 0; i < 2; ++i) pick(RENTAL_TITLE, "中介费8折");
  EXPECT_THAT(rush().values("msg_data"), AllOf(SizeIs(2), testing::Each(Holds("co=\"-1\""))));
}

TEST_F(Orders, APictureAnswersAndIsUploadedAfterwards) {
  openOrder();
  album += photo();
  tap("图片");
  waitUntil([&] { return server["/upload"].count() == 1; }, 60);
  EXPECT_THAT(rush().values("msg_data"), ElementsAre(Holds("<capimg")));
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, AVoiceAnswersOnceItsFileIsThere) {
  openOrder();
  server["/voiceupload"].next().hold();
  record();
  EXPECT_EQ(rush().count(), 0);
  server["/voiceupload"].release();
  see(QiangdanStatus::ACCEPTED);
  EXPECT_THAT(stored().last(), Holds("status=\"0\""));
  EXPECT_THAT(rush().last().value("msg_data"), AllOf(Holds("<voice"), Not(Holds("status"))));
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, ARefusedVoiceIsKeptAndGoesOutByATapOnceTheCustomerHasWritten) {
  openOrder();
  rush().next().refuse(409011);
  record();
  waitForHint(QiangdanStatus::FULL);
  ASSERT_EQ(voice()->voiceStatus, MsgVoiceData::SEND_FAILED);
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  tap(a<MsgVoiceDisplayer>());
  waitUntil([] { return voice()->voiceStatus == MsgVoiceData::READY; });
  EXPECT_THAT(sent(), ElementsAre(Holds("<voice")));
  EXPECT_EQ(rush().count(), 1);
}

TEST_F(Orders, TheMessageTabKeepsAnExpiredOrderInItsPlace) {
  release();
  wait(1);
  chatServer().customers.say(WANG, demo::BROKER.uid, "在吗");
  nextStateIs(2);
  showMessageTab();
  see("[已过期]");
  const auto contacts = ContactsProxy::getInstance().check_contacts(2);
  ASSERT_EQ(contacts.back().uid, QString::number(LIN));
  EXPECT_THAT(contacts.back().preview, Holds("<djjtype>4</djjtype>"));

  tap("王先生");
  leaveChat();
  see("[已过期]");
  EXPECT_EQ(server["orders.get"].count(), 1);
}

// The server may send an order twice. Orders that have waited there come in pages, and a page is sent again if its
// acknowledgement was lost.
TEST_F(Orders, ACopyOfOneIsNoSecondMessageAlsoAfterARestart) {
  const auto offer = [this](const char* id) {
    proto::orders::COrdersReleaseNotify notice;
    notice.set_oid(id);
    notice.set_msg_data("<msg><t>求租</t></msg>");
    notice.set_release_uid(LIN);
    server.get<localserver::IMServer>().notify(demo::BROKER.uid, "orders", "release_notify", notice);
    wait(1);
  };
  offer("a");
  restart();
  offer("a");
  EXPECT_THAT(stored(), SizeIs(1));
  offer("b");
  EXPECT_THAT(stored(), ElementsAre(Holds("<oid>a</oid>"), Holds("<oid>b</oid>")));
}

TEST_F(Orders, ALateStateDoesNotBringADeletedChatBack) {
  release();
  server["orders.get"].hold();
  showMessageTab();
  longPress("[等待应答]");
  tap("确定");
  server["orders.get"].release();
  wait(1);
  EXPECT_FALSE(shows(WISH));
  EXPECT_THAT(ContactsProxy::getInstance().check_contacts(9), IsEmpty());
}

}  // namespace
}  // namespace velmora
