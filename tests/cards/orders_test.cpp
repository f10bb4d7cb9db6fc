#include "CardStory.h"
#include "chat/talk/ChatManager.h"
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

using testing::_;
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
    chat().ask(ChatEvent::START_UPLOAD_VOICE, UploadVoiceVo{file, 2000}, [this](const auto&) { ++recordingsEnded; });
    wait(1);
  }
  static std::shared_ptr<MsgVoiceData> voice() {
    const auto message = chat().messageData->find([](const MsgItem& one) { return one.msgVoiceData != nullptr; });
    return message ? message->msgVoiceData : nullptr;
  }
  void waitForHint(const QString& text, double seconds = PATIENCE) {
    waitUntil([&] { return hint().split('\n').contains(text); }, seconds);
  }
  localserver::Route rush() { return server["orders.rush"]; }

  int recordingsEnded = 0;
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

  leaveChat();
  openChat();
  see(QiangdanStatus::ACCEPTED);
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  write("下午看房？");
  EXPECT_THAT(sent(), ElementsAre(Holds("下午看房？")));
  EXPECT_EQ(rush().count(), 1);
  EXPECT_THAT(reported("djj_recv_user_reply"), SizeIs(1));
  EXPECT_THAT(reported("djj_requirent_reply"), SizeIs(1));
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
  server["orders.get"].next().refuse();
  release();
  EXPECT_EQ(hint(), "网络不给力哦～～");
  EXPECT_THAT(lines().last(), Holds(WISH));
}

TEST_F(Orders, WhatIsNotTakenComesBackIntoTheField) {
  openOrder();
  rush().next().hold();
  rush().next().fail(400000);
  write("第一句");
  write("第二句");
  EXPECT_EQ(hint(), "正在应答，请稍候");
  waitForHint("应答还没有收到回复，请稍候", 10);
  rush().release();
  waitForHint("应答失败，请稍后重试");
  EXPECT_EQ(typed(), "第一句第二句");
  EXPECT_TRUE(shows("剩余"));

  const std::pair<int, const char*> refusals[] = {
      {409012, QiangdanStatus::WAITING}, {409011, QiangdanStatus::FULL}, {409013, QiangdanStatus::EXPIRED}};
  for (const auto& [code, words] : refusals) {
    rush().next().refuse(code);
    write("还在找吗");
    waitForHint(words);
    EXPECT_EQ(typed(), "还在找吗");
  }
  EXPECT_FALSE(shows("剩余"));
  EXPECT_EQ(rush().count(), 4);
  EXPECT_THAT(stored(), SizeIs(1));
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, AnAnswerWhoseReceiptIsLateOrLostStandsInTheChat) {
  openOrder();
  rush().next().hold();
  write("我有合适的房子");
  waitForHint("应答还没有收到回复，请稍候", 10);
  leaveChat();
  rush().release();
  EXPECT_EQ(hint(), QString("“小林找房”") + QiangdanStatus::ACCEPTED);
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("我有合适的房子")));

  // A lost one goes again by itself.
  openOrder();
  rush().next().silent();
  write("随时看房");
  waitUntil([this] { return rush().count() == 3; }, 130);
  wait(1);
  see("随时看房");
  EXPECT_THAT(stored(), SizeIs(4));
  EXPECT_THAT(rush().values("msg_data"), AllOf(SizeIs(3), testing::Contains(Holds("随时看房")).Times(2)));
}

TEST_F(Orders, AnAnswerOfWhichNothingWasHeardWhenTheAppEndedKeepsItsPlace) {
  openOrder();
  rush().next(2).hold();
  write("今天看房？");
  restart();
  openChat();
  EXPECT_THAT(lines(), ElementsAre(Holds(WISH), _));  // it has not failed
  rush().release();
  see("今天看房？");
  // The order has its answer, and takes no other.
  write("明天看房？");
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_EQ(typed(), "明天看房？");
  EXPECT_THAT(rush().values("msg_data"), testing::Each(Holds("今天看房？")));
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("今天看房？")));
  restart();
  showMessageTab();
  see("今天看房？");
}

TEST_F(Orders, AnAnswerOfWhichNothingWasHeardForAWeekStaysInTheLogAsUnsent) {
  openOrder();
  rush().silent();
  write("今天看房？");
  Clock::instance().stepByHand(Clock::instance().now() + 8 * 24 * 3'600'000LL);
  restart();
  openChat();
  EXPECT_THAT(lines(), ElementsAre(Holds(WISH), "今天看房？", "消息发送失败，请重新发送", _));
  EXPECT_EQ(rush().count(), 1);
}

TEST_F(Orders, ATextOfWhichNothingWasHeardComesBackOnce) {
  const auto waitInVain = [this] {
    waitForHint("应答还没有收到回复，请先查看结果，再决定是否重试", 150);
    EXPECT_EQ(typed(), "<今天>看房？");
  };
  for (const bool isBack : {false, true}) {
    SCOPED_TRACE(isBack);
    openOrder(1800);
    rush().silent();
    write("<今天>看房？");
    if (isBack) waitInVain();
    rush().mend();
    rush().refuse(409013);
    restart();
    wait(1);
    openChat();
    EXPECT_EQ(typed(), "<今天>看房？");
    EXPECT_THAT(stored(), testing::Each(Holds(WISH)));
    chat().chatViewOperate->msgInputTxt->setText({});
    leaveChat();
    rush().mend();
  }

  openOrder(1800);
  rush().silent();
  write("<今天>看房？");
  waitInVain();
  Clock::instance().stepByHand(Clock::instance().now() + 8 * 24 * 3'600'000LL);
  restart();
  openChat();
  EXPECT_EQ(typed(), "<今天>看房？");
  EXPECT_FALSE(shows("消息发送失败，请重新发送")) << "he has it before him";
}

TEST_F(Orders, AnAnswerThatIsRefusedAfterSilenceLeavesTheLog) {
  openOrder(1800);
  rush().next().silent();
  rush().after(1).next().refuse(409013);
  write("我有合适的房子");
  waitUntil([this] { return rush().count() == 2; }, 130);
  wait(1);
  EXPECT_EQ(typed(), "我有合适的房子");
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH)));
}

// What stands there unseen is no later message.
TEST_F(Orders, AnAnswerIsTheLastWordBesideAMessageInTheMaking) {
  openOrder();
  rush().next().hold();
  write("我有合适的房子");
  Framework::getInstance().bean<ChatManager>("chatManager")->holdPlace(contact(LIN), "[图片消息]");
  rush().release();
  see("我有合适的房子");
  leaveChat();
  showMessageTab();
  see("我有合适的房子");
}

TEST_F(Orders, ACardThatIsRefusedAsAnAnswerAndSentAsAMessageStaysInTheLog) {
  openOrder();
  rush().next().hold();
  rush().next().refuse(409011);
  pick(RENTAL_TITLE);
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  pick(RENTAL_TITLE);
  waitUntil([this] { return sent().size() == 1; }, 10);
  rush().release();
  wait(1);
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("好的"), Holds(RENTAL_TITLE)));
}

TEST_F(Orders, TheTitleOfACardThatIsRefusedAfterARestartIsNoTextOfHis) {
  openOrder(1800);
  rush().silent();
  pick(RENTAL_TITLE);
  wait(1);
  rush().mend();
  rush().refuse(409013);
  restart();
  wait(1);
  openChat();
  EXPECT_GT(rush().count(), 1) << "it goes again";
  EXPECT_EQ(typed(), "");
}

TEST_F(Orders, AnAnswerWhoseReceiptComesAfterTheCustomersReplyStandsAboveThat) {
  openOrder();
  rush().next().hold();
  write("我有合适的房子");
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  EXPECT_FALSE(shows("我有合适的房子"));
  rush().release();
  see("我有合适的房子");
  const QStringList shown = lines();
  EXPECT_LT(shown.indexOf("我有合适的房子"), shown.indexOf("好的"));
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("我有合适的房子"), Holds("好的")));
  leaveChat();
  showMessageTab();
  see("好的");
}

TEST_F(Orders, APictureAndAVoiceOfWhichNothingWasHeardWhenTheAppEndedStandInTheLog) {
  openOrder();
  album += folder.filePath("room.jpg");
  ASSERT_TRUE(QImage(64, 48, QImage::Format_Mono).save(album.last()));
  rush().next().hold();
  tap("图片");
  waitUntil([this] { return rush().held() == 1; }, 60);
  restart();
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("<capimg")));
  openChat();
  see("图片没有发送成功，请重新发送");
  leaveChat();

  openOrder();
  rush().next().hold();
  record();
  restart();
  EXPECT_THAT(stored().last(), Holds("<voice"));
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, WhileTheServiceIsSilentHeReadsWhyHisTextComesBack) {
  openOrder(1800);
  rush().silent();
  for (int tries = 0; tries < 2; ++tries) {
    write(typed() + "有房");
    waitForHint("应答还没有收到回复，请先查看结果，再决定是否重试", 150);
    wait(5);
  }
  EXPECT_EQ(typed(), "有房有房");
  rush().mend();
  write(typed());
  waitForHint(QiangdanStatus::WAITING);
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("\"有房\"")));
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

  // A message that looks like one is none for all that.
  chatServer().messages.write(LIN, demo::BROKER.uid, forged);
  wait(1);
  restart();
  openChat();
  write("在的");
  EXPECT_THAT(sent(), ElementsAre(Holds("在的")));
}

TEST_F(Orders, AnAnswerThatIsTakenOnAFullDiskIsShownAndStoredInItsPlace) {
  openOrder();
  {
    const FullDisk disk;
    write("我有合适的房子");
    see(QiangdanStatus::ACCEPTED);
    EXPECT_THAT(lines(), testing::Contains("我有合适的房子"));
    leaveChat();
    openChat();
    EXPECT_THAT(lines(), ElementsAre(Holds(WISH), "我有合适的房子", QiangdanStatus::ACCEPTED));
  }
  log.errors.clear();
  chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
  see("好的");
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds("我有合适的房子"), Holds("好的")));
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

TEST_F(Orders, WhatIsNotTakenAfterHeHasLeftWaitsForHim) {
  openOrder();
  rush().next().hold();
  rush().next().fail(400000);
  write("我有合适的房子");
  write("随时看房");
  leaveChat();
  rush().release();
  waitForHint("“小林找房”应答失败，请稍后重试");
  openChat();
  EXPECT_EQ(typed(), "我有合适的房子随时看房");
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

TEST_F(Orders, ADiscountIsToldAlsoWhenALaterAnswerBringsToLightThatItsHouseWasTaken) {
  openOrder(1800);
  rush().silent();
  pick(RENTAL_TITLE, "中介费8折");
  waitForHint("应答还没有收到回复，请先查看结果，再决定是否重试", 150);
  rush().mend();
  write("还在找吗");
  see("此房享受中介费");
  EXPECT_THAT(stored(), ElementsAre(Holds(WISH), Holds(RENTAL_TITLE), Holds("此房享受中介费")));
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
  album += folder.filePath("room.jpg");
  QImage picture(64, 48, QImage::Format_RGB32);
  picture.fill(Qt::gray);
  ASSERT_TRUE(picture.save(album.last()));
  tap("图片");
  waitUntil([&] { return server["/upload"].count() == 1; }, 60);
  EXPECT_THAT(rush().values("msg_data"), ElementsAre(Holds("<capimg")));
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, AVoiceAndItsAnswerMayEndInEitherOrder) {
  for (const char* const last : {"orders.rush", "/voiceupload"}) {
    openOrder();
    server[last].next().hold();
    record();
    server[last].release();
    wait(1);
    EXPECT_THAT(stored().last(), Holds("status=\"0\"")) << last;
    EXPECT_THAT(rush().last().value("msg_data"), AllOf(Holds("<voice"), Not(Holds("status"))));
    leaveChat();
  }
  EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Orders, ARefusedVoiceEndsItsRequestAndARetriedOneStaysAnAnswer) {
  openOrder();
  rush().next().refuse(409011);
  record();
  EXPECT_EQ(recordingsEnded, 1);
  EXPECT_FALSE(voice());

  server["/voiceupload"].next().fail();
  record();
  chatServer().customers.say(LIN, demo::BROKER.uid, "听不了");
  leaveChat();
  openChat();
  ASSERT_EQ(voice()->voiceStatus, MsgVoiceData::SEND_FAILED);
  tap(a<MsgVoiceDisplayer>());
  waitUntil([] { return voice()->voiceStatus == MsgVoiceData::READY; });
  EXPECT_THAT(sent(), IsEmpty());
  EXPECT_GT(rush().count(), 1) << "it goes again";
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
  EXPECT_THAT(contacts.back().reserve2, Holds("<djjtype>4</djjtype>"));

  tap("王先生");
  leaveChat();
  see("[已过期]");
  EXPECT_EQ(server["orders.get"].count(), 1);
}

// The server offers a page of its store again when the receipt was lost.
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
