/*
 * Checks the cards that show a post in a chat, from the request for the post's data to the message
 * on the server. The tests hold back, refuse or drop answers, start a card, and compare sent() for
 * the server, lines() for the chat and stored() for the local log. In a card's body, k tells how
 * it came about: 1 for a pick, 2 for a visitor's post, 3 for a recommendation, 4 for a car. In the
 * note of a visit, a turns from 0 to 1 when the visit is answered.
 */
#include "CardStory.h"
#include "chat/picker/ChatPostDataVO.h"
#include "chat/view/list/MessageOrigin.h"
#include "events/CustomerBookEvents.h"
#include "localserver/people/People.h"
#include "localserver/zp/Jobs.h"
#include "model/CRMCustomerCardVO.h"
#include "msg/Msg.pb.h"
#include "mvc/Configuration.h"
#include "sql/SQLConnect.h"
#include "ui/lists/PullDropList.h"

namespace velmora {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Cards : public CardStory {
 protected:
  // The wish heads the chat of a recommendation and the tip closes it. Both are shown in the chat
  // without being sent to the customer.
  static constexpr char WISH[] = "双井 6000-7000元", CLOSING_TIP[] = "房源已推荐，与客户进行会话吧~";

  void recommend(const std::function<void()>& onceSent = {}) {
    // In the app, such a chat opens from the detail screen of a recommendation, and closes it. Here it opens from a
    // post picker, which closes, too.
    openChat();
    openPicker();
    wait(1);
    ViewNavigator::instance().removeView(chat());
    openChat({.zntjData = ChatViewInfo::Recommendation{RENTAL, WISH, "租房", "8", "这套很合适", onceSent}});
  }
  // The first pair is the latest visit, and the list behind it holds the others. RENTAL stands
  // there twice, which has to give a single note in the chat.
  void openWithVisits(const ChatViewInfo::Footprints& visits = {{STUDIO, "建外SOHO"},
                                                                {{RENTAL, "富力城"}, {RENTAL, "富力城"}}}) {
    openChat({.businessData = visits});
    if (shows(icon("quickAnswer.png"))) tap(icon("quickAnswer.png"));
  }
  // Lets the server send the post's data, which it has held back, at a moment when the disk is too full to store a
  // message with the card.
  void releaseWithoutRoom() {
    // RAISE(ABORT) makes an insert into msglog fail. The trigger has to exist before the answer is
    // released and to stay until the app has tried to store the card, hence the wait. The errors
    // that this leaves in the log are cleared.
    ASSERT_TRUE(userTable().write(
        "CREATE TEMP TRIGGER no_room BEFORE INSERT ON msglog BEGIN SELECT RAISE(ABORT, 'full'); END"));
    postInfo().release();
    wait(2);
    log.errors.clear();
    ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));
  }
  // Makes the app request a post's data for a card that it sends automatically, and lets the server hold back the
  // answer. The app sends such a card after the broker's first message to a customer who has visited posts. The card
  // shows the post that the customer has visited last.
  void beginACardByItself() {
    openWithVisits({{RENTAL, "富力城"}});
    // The first 您好 gets no answer, so it is still on its way when the second visit is opened. Once
    // the app's repeat of it gets through, the app asks for STUDIO, the latest visit; hold() must
    // be in force by then.
    server["msg.send"].next().silent();
    write("您好");
    leaveChat();
    openWithVisits({{STUDIO, "建外SOHO"}});
    postInfo().hold();
    waitUntil([this] { return postInfo().held() > 0; }, 60);
  }
};

TEST_F(Cards, ARecommendationKeepsItsOrderHoweverLateThePostComes) {
  postInfo().hold();
  recommend();
  wait(3);
  see("我在关注租房信息：");
  // The words wait for the card, or they would speak of a listing that the customer has not
  // received yet.
  EXPECT_THAT(sent(), IsEmpty());
  postInfo().release();
  see(CLOSING_TIP);
  EXPECT_THAT(lines(), ElementsAre(WISH, RENTAL_TITLE, Holds("此房享受中介费"), "这套很合适", CLOSING_TIP));
  EXPECT_TRUE(shows("此房享受中介费8折优惠"));
  // Five lines in the chat, but two messages: the discount travels inside the card, as co, and its
  // line is added in the chat itself.
  EXPECT_THAT(sent(), ElementsAre(AllOf(Holds("co=\"8\""), Holds("k=\"3\"")), Holds("这套很合适")));
}

TEST_F(Cards, ARecommendationGoesOutAfterItsWindowHasClosed) {
  postInfo().hold();
  recommend();
  leaveChat();
  postInfo().release();
  wait(2);
  EXPECT_THAT(sent(), ElementsAre(Holds(RENTAL), Holds("这套很合适")));
  openChat();
  EXPECT_THAT(lines(), ElementsAre(WISH, RENTAL_TITLE, Holds("此房享受中介费"), "这套很合适"));
}

TEST_F(Cards, TwoRecommendationsOfAListingAreBothAnswered) {
  int answered = 0;
  postInfo().hold();
  for (int i = 0; i < 2; ++i) recommend([&] { ++answered; });
  postInfo().release();
  wait(5);
  EXPECT_EQ(answered, 2);
}

TEST_F(Cards, WordsWhosePostHasNotComeAreThereAfterARestart) {
  postInfo().hold();
  recommend();
  wait(1);
  restart();
  tap("消息");
  tap("小林找房");
  wait(1);
  // The words are kept, with a tip that they failed. Nothing is there of the card, whose data had
  // not come before the restart.
  EXPECT_THAT(lines(), ElementsAre(WISH, "这套很合适", "消息发送失败，请重新发送"));
}

TEST_F(Cards, WordsThatFindNoRoomAfterTheirPostStayUnsentAndNowhereElse) {
  for (const bool isOpen : {true, false}) {
    SCOPED_TRACE(isOpen);
    postInfo().hold();
    recommend();
    if (!isOpen) leaveChat();
    releaseWithoutRoom();
    // A chat that is open is checked as it stands and then opened anew; one that was left has to
    // be opened both times.
    for (const bool isAnew : {!isOpen, true}) {
      if (isAnew) openChat();
      EXPECT_THAT(lines().last(3), ElementsAre(WISH, "这套很合适", "消息发送失败，请重新发送"));
      EXPECT_EQ(typed(), "");
    }
  }
}

TEST_F(Cards, WhatWaitsForAPostNeitherReachesNorBlocksTheNextMerchant) {
  // The broker's request is still unanswered when the dealer logs in. sent() covers both log-ins,
  // so the single card shows that the broker's words have gone to nobody.
  postInfo().next().silent();
  recommend();
  logIn(demo::DEALER);
  chatServer().customers.say(LIN, demo::DEALER.uid, "车还在吗");
  openChat({.businessData = ChatViewInfo::Footprints{{demo::HATCHBACK, "途观"}}});
  see(icon("quickAnswer.png"));
  EXPECT_TRUE(back());
  tap("快速应答");
  see("已应答");
  EXPECT_THAT(sent(), ElementsAre(Holds(demo::HATCHBACK)));
  logIn(demo::BROKER);
  openChat();
  see("这套很合适");
}

TEST_F(Cards, APostThatCannotBeFetchedBlocksNothing) {
  postInfo().next().fail();
  recommend();
  EXPECT_EQ(hint(), "发送消息失败");
  wait(1);
  EXPECT_THAT(lines(), ElementsAre(WISH, "这套很合适", "消息发送失败，请重新发送"));

  // No answer, a plain refusal and an answer without a post lead to the same hint. The refusal
  // further down, which says that the post is gone, shows its own text instead.
  const std::function<void()> faults[] = {[&] { postInfo().next().silent(); }, [&] { postInfo().next().refuse(); },
                                          [&] { postInfo().next().say("null"); }};
  for (const auto& fault : faults) {
    fault();
    pick(STUDIO_TITLE);
    waitUntil([&] { return hint() == "发送消息失败"; }, 15);
  }
  postInfo().next().refuse(-1, "信息不存在或已删除");
  pick(STUDIO_TITLE);
  see("信息不存在或已删除");
  pick(STUDIO_TITLE);
  EXPECT_THAT(sent(), ElementsAre(Holds(STUDIO)));
}

TEST_F(Cards, WordsAboutAListingGoOutBehindItsCardAndNotWithoutIt) {
  server["msg.send"].next().silent();
  recommend();
  write("您好");
  wait(1);
  EXPECT_THAT(sent(), ElementsAre(Holds(RENTAL), Holds("您好"))) << "no other word waits for it";
  wait(60);
  // The unanswered card is sent once more within the minute, and its words follow it. 您好 has
  // overtaken them, because it does not belong to the card.
  EXPECT_THAT(sent().mid(2), ElementsAre(Holds(RENTAL), Holds("这套很合适")));
  EXPECT_THAT(lines(), ElementsAre(WISH, RENTAL_TITLE, "您好", Holds("此房享受中介费"), "这套很合适", CLOSING_TIP));

  server["msg.send"].next().refuse();
  recommend();
  wait(2);
  EXPECT_THAT(sent().mid(4), ElementsAre(Holds(RENTAL)));
  EXPECT_THAT(lines().last(4),
              ElementsAre("这套很合适", "消息发送失败，请重新发送", RENTAL_TITLE, "消息发送失败，请重新发送"));
}

TEST_F(Cards, WhatHeWritesRightAfterHeHasPickedAListingFollowsItsCardAndWaitsNoLongerThanFiveSeconds) {
  // Hands the post to the chat directly, since picking it by taps takes seconds and would use up
  // the time that is measured here.
  const auto pickAtOnce = [](const QString& id, int tenths = Concession::NOT_CHOSEN) {
    const auto post = std::make_shared<ChatPostDataVO>();
    post->postID = id;
    post->concession = tenths;
    chat().getPostsFromPostsList(post);
  };
  openChat();
  postInfo().hold();
  pickAtOnce(STUDIO);
  write("您好");
  pickAtOnce(RENTAL, 7);
  write("朝南");
  waitUntil([this] { return postInfo().held() == 2; });
  EXPECT_THAT(sent(), IsEmpty());
  EXPECT_THAT(lines(), ElementsAre("您好", "朝南")) << "he would write it anew";
  // The answer for RENTAL, which was asked for second, is released first. Its card and 朝南 go out
  // at once, while 您好 keeps waiting for STUDIO. In the end the chat shows the order of sending,
  // not that of writing.
  postInfo().release(1);
  wait(0.5);
  EXPECT_THAT(sent(), ElementsAre(Holds(RENTAL), Holds("朝南"))) << "it would speak of the other listing";
  postInfo().release();
  wait(0.5);
  EXPECT_THAT(sent().mid(2), ElementsAre(Holds(STUDIO), Holds("您好")));
  EXPECT_THAT(lines(), ElementsAre(RENTAL_TITLE, Holds("此房享受中介费"), "朝南", STUDIO_TITLE, "您好"));

  // hold() outlasts release(), so this post is held back as well. After 4 seconds the words still
  // wait; after 5.5 they have gone out without the card, which follows when its data comes.
  pickAtOnce(demo::SHARED_ROOM);
  write("在吗");
  wait(4);
  EXPECT_THAT(sent(), SizeIs(4));
  wait(1.5);
  EXPECT_THAT(sent().mid(4), ElementsAre(Holds("在吗")));
  postInfo().release();
  wait(1);
  EXPECT_THAT(sent().last(), Holds(demo::SHARED_ROOM));
}

TEST_F(Cards, NothingWaitsForACardThatCannotBeHadOrThatHeHasNotPicked) {
  // Both settings fall on the same request: it is held, and it is refused when released. The words
  // that waited for the card then go out alone.
  postInfo().next().hold();
  postInfo().next().refuse(-1, "信息不存在或已删除");
  openChat();
  pick(STUDIO_TITLE);
  write("您好");
  postInfo().release();
  wait(0.5);
  EXPECT_THAT(sent(), ElementsAre(Holds("您好")));

  postInfo().hold();
  // Cards that the merchant has not picked from the list of posts: one that the app adds after the merchant has written
  // to a visitor of a post, one for a recommendation, and one that the button "快速应答" (quick answer) sends to a
  // visitor.
  const std::function<void()> ways[] = {[this] {
                                          openWithVisits({{demo::SHARED_ROOM, "劲松五区"}});
                                          write("在的");
                                          wait(1);
                                        },
                                        [this] { recommend(); },
                                        [this] {
                                          openWithVisits();
                                          tap(Target("快速应答").nth(1));
                                        }};
  for (const auto& begin : ways) {
    const int held = postInfo().held();
    begin();
    ASSERT_EQ(postInfo().held(), held + 1);
    const auto before = sent().size();
    write("在吗");
    wait(0.5);
    EXPECT_THAT(sent().mid(before), ElementsAre(Holds("在吗")));
  }
}

TEST_F(Cards, WordsDoNotGoOutBehindTheCardOfAnotherListing) {
  // Both settings fall on the request for RENTAL, which fails on release. 随时看房 belongs to RENTAL,
  // too, and stays back with 朝南, though the card of STUDIO has gone out in between.
  postInfo().next().hold();
  postInfo().next().fail();
  for (const auto& [listing, words] : {std::pair(RENTAL, "朝南"), {STUDIO, "这套很合适"}, {RENTAL, "随时看房"}})
    openChat({.zntjData = ChatViewInfo::Recommendation{listing, WISH, "租房", "8", words}});
  postInfo().release();
  wait(3);
  EXPECT_THAT(sent(), ElementsAre(Holds(STUDIO), Holds("这套很合适")));
}

TEST_F(Cards, ARentalGoesWithItsDiscountAndIsMarkedAsRead) {
  openChat();
  openPicker();
  tap("次卧带阳台");
  see("中介费折扣");
  tap(RENTAL_TITLE);
  tap("中介费折扣");
  tap("中介费6折");
  tap("取消");
  EXPECT_TRUE(shows("中介费折扣"));
  tap("取消");
  pick(RENTAL_TITLE, "中介费7折");
  ASSERT_THAT(sent(), ElementsAre(AllOf(Holds("co=\"7\""), Holds("k=\"1\""), Holds("r=\"0\""), Holds("/tiny/room.jpg"),
                                        Holds("l=\"" + server.webAddress() + "/post/" + RENTAL))));
  EXPECT_THAT(texts(), testing::IsSupersetOf({"我为您推荐：", "7折", "此房享受中介费7折优惠"}));
  EXPECT_FALSE(shows("已读"));
  EXPECT_THAT(reported("send_fangchan_posts"), SizeIs(1));

  localserver::MsgService::Message card;
  card.set_from_uid(demo::BROKER.uid);
  card.set_to_uid(LIN);
  // The receipt names the message by its id, which the app uses to find the card and change r from
  // 0 to 1 in the stored body.
  card.set_msgid(chat().messageData->at(0)->msgid.toULongLong());
  chatServer().messages.read(card);
  see("已读");
  EXPECT_THAT(stored().first(), Holds("r=\"1\""));

  tap("我为您推荐：");
  EXPECT_THAT(opened, ElementsAre(QUrl(server.webAddress() + "/post/" + RENTAL)));
}

TEST_F(Cards, ARentalFurtherDownKeepsItsDiscountWhileHeIsAway) {
  auto& posts = server.get<localserver::People>().find(demo::BROKER.uid)->posts;
  posts.clear();
  for (int i = 1; i <= 40; ++i) posts.append({quint64(7000 + i), 8, QString("第%1套").arg(i)});
  openChat();
  openPicker();
  scrollToEnd();
  for (const char* const step : {"第40套", "中介费折扣", "中介费7折", "确定"}) tap(step);
  // The chosen row is scrolled out of sight before the app is inactive for a minute, so the choice
  // must not depend on the row being displayed.
  get<PullDropList>().list->scrollTo(0);
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  wait(60);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  wait(3);
  tap("发送");
  wait(1);
  EXPECT_THAT(sent(), ElementsAre(AllOf(Holds("第40套"), Holds("co=\"7\""))));
}

TEST_F(Cards, AJobsCardSaysWhenTheJobWasRefreshed) {
  logIn(demo::RECRUITER);
  chatServer().customers.say(LIN, demo::RECRUITER.uid, "还招人吗");
  const localserver::Id job = demo::FURTHER_JOBS[2];
  const auto refreshed = [this](quint64 id) {
    const auto& recruiter = *server.get<localserver::People>().find(demo::RECRUITER.uid);
    return server.get<localserver::Jobs>().find(recruiter, id)->refreshed.toString("MM-dd更新");
  };
  openChat({.businessData = ChatViewInfo::Footprints{{demo::WAITERS_JOB, "服务员"}}});
  tap(icon("quickAnswer.png"));
  tap("快速应答");
  see(refreshed(demo::WAITERS_JOB));
  pick("静安寺旗舰店");
  see(refreshed(job));
  EXPECT_THAT(sent(), ElementsAre(Holds(demo::WAITERS_JOB), Holds(job)));
}

TEST_F(Cards, EachTradeHasItsCard) {
  const struct {
    QByteArray page;
    QString facts, body;
  } POSTS[] = {
      {R"({"type":"2","id":7,"c":"店长","j":"全职","d":"今天"})", "全职 今天更新", R"(type="2")"},
      {R"({"type":3,"id":7,"c":"途观","p":"9万","ic":"自动","iy":"2012","im":"5万公里","u":"/a/big/b/big/c.jpg"})",
       "自动/2012/5万公里/9万", "/a/tiny/b/big/c.jpg"},
      {R"({"type":"9","id":7,"c":"书\u000b桌","l":"https://a.example/a%20b/%E5%8C%97","m":"m.a.example/北"})", "书桌",
       R"(c="书桌" id="7" l="https://a.example/a%20b/%E5%8C%97" m="m.a.example/北")"}};
  openChat();
  for (const auto& post : POSTS) {
    postInfo().next().say(post.page);
    pick(RENTAL_TITLE, "中介费9折");
    see(post.facts);
    EXPECT_THAT(sent().last(), Holds(post.body));
  }
  EXPECT_THAT(lines(), SizeIs(3)) << "only a house has a discount";
}

TEST_F(Cards, ACustomersCardOpensAndLoadsNothingButTheWeb) {
  openChat();
  // The first card has a local file as its link and a discount that is no number, so a tap opens
  // nothing and no 折 appears. The second message keeps its words, followed by a note that the rest
  // cannot be shown.
  for (const char* bell :
       {"<bell type='1'><content c='两居' k='4' m='file:///etc/passwd' u='/dev/zero' co='x'/></bell>",
        "<text c='坏卡片'/><bell type='20'/>",
        "<text c='两张卡片'/><bell type='21x'><content/></bell><bell type='20'><content/></bell>"})
    chatServer().messages.write(LIN, demo::BROKER.uid, QString("<msg>%1</msg>").arg(bell));
  tap("我看了您的：");
  EXPECT_THAT(opened, IsEmpty());
  EXPECT_THAT(texts(), testing::IsSupersetOf({"已读", "坏卡片\n[当前版本无法显示此内容]", "我访问了您的信息："}));
  EXPECT_FALSE(shows("折"));

  write("此房享受中介费<b>5</b>折优惠");
  see("此房享受中介费<b>5</b>折优惠");
}

TEST_F(Cards, AFootprintIsAnsweredOnlyWhenItsPostHasGone) {
  openWithVisits();
  EXPECT_THAT(lines(), ElementsAre("富力城", "建外SOHO"));
  postInfo().next().fail();
  tap(Target("快速应答").nth(0));
  EXPECT_EQ(hint(), "发送消息失败");
  EXPECT_EQ(texts().count("快速应答"), 2);
  EXPECT_THAT(stored().filter("a=\"0\""), SizeIs(2));

  postInfo().hold();
  tap(Target("快速应答").nth(0));
  // The second tap comes while the post is still being fetched: together with the failed request,
  // count() reaches 2, and one card goes out. It answers both notes, though it shows RENTAL alone.
  tap(Target("快速应答").nth(0));
  postInfo().release();
  see("感谢您看了我的房产信息，欢迎咨询~");
  wait(2);
  EXPECT_THAT(sent(), ElementsAre(AllOf(Holds(RENTAL), Holds("k=\"2\""))));
  EXPECT_EQ(postInfo().count(), 2);
  EXPECT_THAT(stored().filter("a=\"1\""), SizeIs(2));

  leaveChat();
  openWithVisits();
  EXPECT_THAT(lines(), SizeIs(3));
  EXPECT_FALSE(shows("快速应答"));
}

TEST_F(Cards, TheFirstWordToAVisitorIsFollowedByHisPost) {
  openChat();
  pick("劲松五区");  // a post that the visitor has not looked at
  leaveChat();
  openWithVisits();
  // The quick answer fails, so the visits are still unanswered when 您好 is written, which brings
  // the card of STUDIO, the latest visit. 在吗 brings no other. The card of 劲松五区 did not count as an
  // answer, since the visitor had not looked at that post.
  postInfo().next().fail();
  tap(Target("快速应答").nth(0));
  write("您好");
  write("在吗");
  wait(2);
  EXPECT_THAT(sent().filter("<bell"), ElementsAre(Holds(demo::SHARED_ROOM), AllOf(Holds(STUDIO), Holds("k=\"2\""))));
  EXPECT_THAT(stored().filter("a=\"1\""), SizeIs(2));
}

TEST_F(Cards, AVisitHasOneNoteAndOnePostHoweverMuchIsSaid) {
  openWithVisits();
  write("您好");
  wait(1);
  // The notes now lie at least 31 messages back and must still be recognised when the same visits
  // come again.
  for (int i = 0; i < 31; ++i) chatServer().customers.say(LIN, demo::BROKER.uid, "在吗");
  leaveChat();
  openWithVisits();
  write("在的");
  wait(1);
  EXPECT_THAT(stored().filter("type=\"20\""), SizeIs(2));
  EXPECT_THAT(sent().filter("<bell"), SizeIs(1));
}

TEST_F(Cards, WhatTheServerRefusesIsNeitherAnsweredNorGranted) {
  openWithVisits();
  server["msg.send"].next().refuse();
  tap(Target("快速应答").nth(0));
  see("消息发送失败，请重新发送");
  EXPECT_EQ(texts().count("快速应答"), 2);
  EXPECT_THAT(stored().filter("a=\"0\""), SizeIs(2));
  // The same card is sent again under the same message id.
  tap(Target("快速应答").nth(0));
  see("已应答");
  wait(1);
  EXPECT_FALSE(shows("快速应答"));
  EXPECT_THAT(server["msg.send"].values("msgid"), testing::Contains(server["msg.send"].last().value("msgid")).Times(2));
  EXPECT_THAT(lines().filter(RENTAL_TITLE), SizeIs(1));

  server["msg.send"].next().refuse();
  pick(STUDIO_TITLE, "中介费7折");
  EXPECT_EQ(lines().last(), "消息发送失败，请重新发送");
  EXPECT_THAT(lines().filter("此房"), IsEmpty());
}

TEST_F(Cards, APostThatHePicksIsNotSentByItselfAsWell) {
  openWithVisits();
  postInfo().hold();
  // The post that the first words would bring is the one just picked, so one card has to do for
  // both. Below, the order is reversed: the app's own request is under way when the pick comes,
  // and the card goes out as a picked one, with k="1".
  pick(STUDIO_TITLE);
  write("您好");
  postInfo().release();
  wait(2);
  EXPECT_THAT(sent().filter("<bell"), ElementsAre(AllOf(Holds(STUDIO), Holds("k=\"1\""))));

  openChat({.businessData = ChatViewInfo::Footprints{{demo::SHARED_ROOM, "劲松五区"}}});
  write("在的");
  pick("劲松五区", "中介费7折");
  postInfo().release();
  wait(2);
  EXPECT_THAT(sent().filter(demo::SHARED_ROOM), ElementsAre(Holds("k=\"1\"")));
}

TEST_F(Cards, ACardThatTheAppCannotAddToHisWordsIsNoFailureOfTheirs) {
  openWithVisits();
  postInfo().next().refuse(-1, "信息不存在或已删除");
  write("您好");
  // The count shows that the app did ask for the post. The refusal is not told, because the
  // merchant has not asked for this card.
  waitUntil([this] { return postInfo().count() > 0; });
  wait(0.5);
  EXPECT_FALSE(shows("信息不存在或已删除"));
  EXPECT_THAT(sent(), ElementsAre(Holds("您好")));
}

TEST_F(Cards, ACardThatTheAppCannotStoreIsNoFailureOfHisWords) {
  const std::pair<QString, bool> visits[] = {{STUDIO, true}, {demo::SHARED_ROOM, false}};
  for (const auto& [post, isOpen] : visits) {
    openWithVisits({{post, "建外SOHO"}});
    postInfo().next().hold();
    write("您好");
    waitUntil([this] { return postInfo().held() > 0; });
    // 您好 has been handled by now, so the trigger hits the card alone. The two rounds use different
    // posts and cover a chat that is still open and one that was left.
    ASSERT_TRUE(userTable().write(
        "CREATE TEMP TRIGGER no_room BEFORE INSERT ON msglog BEGIN SELECT RAISE(ABORT, 'full'); END"));
    if (!isOpen) leaveChat();
    postInfo().release();
    wait(1);
    EXPECT_EQ(hint(), "") << isOpen;
    log.errors.clear();
    ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));
  }
}

TEST_F(Cards, AQuickAnswerThatTheAppHasBegunByItselfIsToldWhenItFails) {
  postInfo().refuse(-1, "信息不存在或已删除");
  beginACardByItself();
  // The tap joins the request that the app has begun by itself, as the count of 1 shows, but from
  // now on a failure has to be told.
  tap("快速应答");
  postInfo().release();
  EXPECT_EQ(hint(), "信息不存在或已删除");
  EXPECT_EQ(postInfo().count(), 1);
}

TEST_F(Cards, AQuickAnswerAnswersAllVisitsHoweverLateItIs) {
  openWithVisits();
  postInfo().hold();
  tap(Target("快速应答").nth(0));
  // Without the pending quick answer, these words would bring STUDIO, the latest visit, as a
  // second card.
  write("您好");
  postInfo().release();
  wait(2);
  EXPECT_THAT(sent().filter("<bell"), ElementsAre(Holds(RENTAL)));
}

TEST_F(Cards, AQuickAnswerThatHasArrivedAfterAllIsFollowedByNoOtherPost) {
  openWithVisits();
  server["msg.send"].next().refuse();
  tap(Target("快速应答").nth(0));
  see("消息发送失败，请重新发送");
  proto::msg::CMsgAckContent receipt;
  receipt.set_from_uid(LIN);
  receipt.set_to_uid(demo::BROKER.uid);
  receipt.set_ack_msgid(server["msg.send"].last().value("msgid").toULongLong());
  // The receipt says that the refused message has arrived. The app then has to count the quick
  // answer as given, so no button remains and no card of STUDIO follows.
  server.get<localserver::IMServer>().notify(demo::BROKER.uid, "msg", "ack_notify", receipt);
  wait(2);
  EXPECT_FALSE(shows("快速应答"));
  EXPECT_THAT(sent(), ElementsAre(Holds(RENTAL)));
}

TEST_F(Cards, AnsweringACustomersOwnFootprintsWritesOverNoneOfHisWords) {
  const QString footprint = "<bell type='20'><content c='足迹' a='0'/></bell>";
  chatServer().messages.write(LIN, demo::BROKER.uid,
                              "<msg><text c='请回电'/>" + footprint + "<bell type='999'/></msg>");
  // Both rows have the message id 0, so an update that looked up the note by its id alone would
  // write over 没有编号 as well.
  for (const QString& body : {QString("没有编号"), "<msg>" + footprint + "</msg>"})
    ASSERT_TRUE(MsglogProxy::getInstance().insert_msglog({.uid = QString::number(LIN), .msgid = "0", .content = body}));
  openChat();
  write("好");
  see("已应答");
  EXPECT_THAT(stored(), testing::IsSupersetOf({Holds("请回电"), Holds("没有编号")}));
}

TEST_F(Cards, ASelectedCustomerShowsOnceAndHisFirstAnswerIsReported) {
  openChat({.yhtjData = ChatViewInfo::SelectedCustomer{"想租两居"}});
  see("想租两居");
  see(icon("send_info_tip.png"));
  pick(RENTAL_TITLE);
  EXPECT_FALSE(shows(icon("send_info_tip.png")));
  write("您好");
  EXPECT_THAT(reported("reply_yonghutuijian"), SizeIs(1));
  EXPECT_THAT(reported("reply_byposts_yonghutuijian"), SizeIs(1));
  openChat({.yhtjData = ChatViewInfo::SelectedCustomer{"想租两居", 1}});
  // The wish, the card and the words: opening the chat again adds no second wish.
  EXPECT_THAT(lines(), SizeIs(3));
}

TEST_F(Cards, ASelectedCustomerFromAnEarlierTalkBringsTheTipAsWell) {
  chatServer().customers.say(LIN, demo::BROKER.uid, "在吗");
  openChat({.yhtjData = ChatViewInfo::SelectedCustomer{"想租两居"}});
  see(icon("send_info_tip.png"));
}

TEST_F(Cards, TheAdviceAboveTheChatLeadsToTheNewestPageFromWhichTheCustomerWrote) {
  const auto askFrom = [this](const QString& url) {
    chatServer().customers.say(LIN, demo::BROKER.uid, QJsonObject{{"text", "还在吗"}, {"page", "两居"}, {"url", url}});
    wait(1);
  };
  askFrom("https://example.com/1");
  openChat();
  // An ordinary chat does not have the strip with the advice.
  EXPECT_FALSE(shows(a<MessageOrigin>()));
  openChat({.yhtjData = ChatViewInfo::SelectedCustomer{"想租两居"}});
  const QString advice = "精选客户正在找您的服务，请尽快回复";
  tap(advice);
  askFrom("https://example.com/2");
  // The newest message gives a file: address, which is passed over, so the advice leads to page 2.
  askFrom("file:///etc/passwd");
  tap(advice);
  EXPECT_EQ(opened, (QList{QUrl("https://example.com/1"), QUrl("https://example.com/2")}));
}

TEST_F(Cards, OnlyAFirstChatBeginsWithTheCar) {
  postInfo().next().hold();
  openChat({.carData = ChatViewInfo::Car{demo::HATCHBACK}});
  restart();  // before the car's card has been sent
  // The restart came before the card was sent, so the first of these openings still sends it, and
  // the second does not.
  for (int i = 0; i < 2; ++i) openChat({.carData = ChatViewInfo::Car{demo::HATCHBACK}});
  EXPECT_THAT(sent(), ElementsAre(AllOf(Holds("type=\"3\""), Holds("k=\"4\""))));
  server.calls.complaints.clear();  // about the car, which is neither the broker's nor offered to dealers
}

TEST_F(Cards, ACardThatHeAsksForAgainWhileItIsOnItsWayGoesOutOnce) {
  postInfo().hold();
  for (int i = 0; i < 2; ++i) openChat({.carData = ChatViewInfo::Car{demo::HATCHBACK}});
  postInfo().release();
  pick(RENTAL_TITLE, "中介费7折");
  // Pick the listing only twice more: each pick takes seconds, and the app waits only ten seconds for the post's data.
  for (int i = 0; i < 2; ++i) pick(RENTAL_TITLE);
  postInfo().release();
  wait(3);
  // The two requests for the car become one card. Of the three picks, the one with 7折 differs from
  // the others in its discount and goes out by itself; the two plain ones become one.
  EXPECT_THAT(sent(), ElementsAre(Holds(demo::HATCHBACK), Holds("co=\"7\""), Holds(RENTAL)));
  // Clear the server's complaints: the app has requested the data of a car that is neither the broker's nor offered to
  // dealers.
  server.calls.complaints.clear();
}

TEST_F(Cards, ACardThatStandsInTheChatGoesOutOnceMoreWhenHeAsksForIt) {
  server["msg.send"].next().silent();
  openChat();
  // The post's data comes at once here, so the first card is already in the chat when the second
  // is asked for. That makes it a new card, unlike a repeated pick whose data is still under way.
  for (int i = 0; i < 2; ++i) pick(RENTAL_TITLE);
  wait(60);
  EXPECT_THAT(lines(), ElementsAre(RENTAL_TITLE, RENTAL_TITLE));
}

// Records which customer is to be opened in the customer book, and how, by listening to the event
// that the button sends.
struct CustomerBookEar : AbstractLogicModel {
  void open(const std::shared_ptr<CRMCustomerCardVO>& card, const QString& how) { opened += card->cName + ' ' + how; }
  QStringList opened;
};

TEST_F(Cards, ThePartnerBecomesACustomerButADealersFriend) {
  Configuration document;
  document.bean<CustomerBookEar>("book").on(IMEvent::SHOW_CUSTOMER_DETAIL_VIEW, &CustomerBookEar::open);
  document.init();
  openChat({.showAddClientBtn = false});
  EXPECT_FALSE(shows("加客户"));
  openChat();
  tap("加客户");
  EXPECT_THAT(Framework::getInstance().bean<CustomerBookEar>("book")->opened, ElementsAre("小林找房 add_new"));

  logIn(demo::DEALER);
  chatServer().customers.say(LIN, demo::DEALER.uid, "车还在吗");
  openChat();
  tap("找好友");
  EXPECT_THAT(reported("car_addfriend_click"), SizeIs(1));
}

TEST_F(Cards, ThePickerSkipsNoPageAndSendsOnlyWhatIsPicked) {
  auto& posts = server.get<localserver::People>().find(demo::BROKER.uid)->posts;
  posts.clear();
  for (int i = 1; i <= 75; ++i) posts.append({quint64(7000 + i), 12, QString("第%1套").arg(i)});
  const localserver::Route pages = server["vip.get_postlist"];
  openChat();
  const int before = pages.count();
  pages.next().fail();
  openPicker();
  see("信息拉取失败，请稍后再试~");
  EXPECT_EQ(hint(), "网络不稳定，请稍后再试");
  tap("重试");
  tap("发送");
  EXPECT_EQ(screen(), "ChatPostListView");
  const auto sendColor = [this] { return get<Button>("发送").style()->textStyle->color; };
  const auto dull = sendColor();
  tap("第2套");
  EXPECT_NE(sendColor(), dull);
  EXPECT_FALSE(shows("中介费折扣"));

  // Page 2 fails and is asked for again instead of being skipped: with the first page, which
  // failed as well, 75 posts take the requests 1, 1, 2, 2, 3.
  pages.next().fail();
  scrollToEnd();
  EXPECT_THAT(scrollToEnd().filter("套"), SizeIs(75));
  EXPECT_THAT(pages.values("pagenum").mid(before), ElementsAre("1", "1", "2", "2", "3"));
  EXPECT_THAT(pages.last().values.values("state"), testing::UnorderedElementsAre("1", "3", "11", "12"));
  tap("取消");
  EXPECT_EQ(screen(), "ChatView");
  EXPECT_EQ(postInfo().count(), 0);
}

}  // namespace
}  // namespace velmora
