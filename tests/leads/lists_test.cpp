/*
 * Checks the three feeds of visitors, recommended customers and selected customers as the merchant
 * reads, edits and empties them. A test sends customers through the server, opens a feed and
 * compares its rows with the local tables, where markread is -1 for unread and 1 for read. The
 * unread counts are the thread between the tests: a newcomer stays news until the merchant can
 * really see the row. What arrives while a list is covered, touched, scrolled or edited must
 * therefore neither move it nor count as seen.
 */
#include "LeadsStory.h"
#include "chat/leads/recommended/ZNTJListData.h"
#include "chat/view/ChatView.h"
#include "contacts/ContactEvents.h"
#include "events/ChatListEvent.h"
#include "model/UnReadNews.h"
#include "mvc/Framework.h"
#include "runtime/Clock.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/badges/RecentListIconCom.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/SlidingRow.h"

namespace velmora {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::Field;

class Lists : public LeadsStory {
 protected:
  void SetUp() override { logIn(demo::BROKER); }
  int countOf(const char* feed) { return get<RecentListIconCom>(a<RecentListIconCom>().near(feed)).count(); }
};

TEST_F(Lists, AVisitorOfThreePostsHasOneRowAndThreeCards) {
  for (const int post : {0, 2, 1}) leads.visit(CAO, BROKER, post);
  tap("消息");
  // The badge counts visitors, not visits: three rows in the table, one person.
  EXPECT_EQ(countOf("访客足迹"), 1);
  tap("访客足迹");
  EXPECT_THAT(texts().filter("访问了"), ElementsAre("访问了 国贸建外SOHO 一居室 精装修 拎包入住 7500元/月"));
  see(icon("icon_new.png"));

  tap("曹颖");
  EXPECT_EQ(screen(), "ChatView");
  EXPECT_EQ(visits().size(), 3u);
  // One tap on the row marks all three of his visits, not just the one that the row names.
  EXPECT_THAT(visits(), Each(Field(&ClientFootprintRow::markread, 1)));
  tap(icon("quickAnswer.png"));
  // The cards stand in the order of arrival, so the last is the post that the row in the list
  // named.
  EXPECT_THAT(scrollToEnd().join(' ').toStdString(), testing::ContainsRegex("富力城.*劲松五区.*建外SOHO"));
  back();
  see("访问了");
  EXPECT_FALSE(shows(icon("icon_new.png")));
  back();
  EXPECT_EQ(countOf("访客足迹"), 0);
}

TEST_F(Lists, AVisitorWhoCannotBeFoundStaysUnread) {
  server["user.query"].fail();
  leads.visit(CAO, BROKER, 0);
  openFeed("访客足迹");
  tap("访问了");
  see("无法进入聊天窗口，请稍后", 10);
  // The chat did not open, so the visit must stay unread. Without a profile the row bears the uid,
  // by which it is tapped below.
  EXPECT_EQ(visits().at(0).markread, -1);
  server["user.query"].mend();
  tap(QString::number(CAO));
  EXPECT_EQ(screen(), "ChatView");
  while (screen() == "ChatView") back();
  see("曹颖(在线)");
}

TEST_F(Lists, WhatComesWhileTheirHelpCoversThemStaysNews) {
  const UnReadNews& news = UnReadNews::getInstance();
  leads.recommend(LIN, BROKER);
  openFeed("访客足迹");
  tap(icon("helpWhite.png"));
  leads.visit(CAO, BROKER, 0);
  wait(1);
  // The list is open but lies under its help, so the visitor has not been seen yet. Closing the
  // help shows him and clears the count.
  EXPECT_EQ(news.footPrintNewsNum, 1);
  tap("马上使用");
  see("曹颖");
  EXPECT_EQ(news.footPrintNewsNum, 0);
  back();

  openFeed("智能推荐");
  tap(icon("helpWhite.png"));
  leads.recommend(WANG, BROKER);
  wait(6);
  EXPECT_EQ(news.recommendNewsNum, 1);
  EXPECT_EQ(notifications().filter("有1条新的客户推荐").size(), 1);
  tap("马上设置");
  EXPECT_EQ(screen(), "RecommendSettingView");
  back();
  see("王先生");
  EXPECT_EQ(news.recommendNewsNum, 0);
}

TEST_F(Lists, WhoComesWhileThePhoneIsInHisPocketStaysNewsAndAnnounced) {
  // A reference, so each comparison below reads the count as it is then.
  const QProperty<int>& news = UnReadNews::getInstance().recommendNewsNum;
  leads.recommend(LIN, BROKER);
  openFeed("智能推荐");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  leads.recommend(WANG, BROKER);
  wait(10);
  // The feed is still the open screen, yet with the app in the background nobody looks at it. The
  // customer is counted and announced, and becomes seen on the return.
  EXPECT_EQ(news, 1);
  EXPECT_EQ(notifications().filter("有1条新的客户推荐").size(), 1);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  see("王先生");
  EXPECT_EQ(news, 0);
}

TEST_F(Lists, ShowWhoHasComeUnderHisFingerOnceHeLiftsIt) {
  leads.visit(LIN, BROKER, 0);
  openFeed("访客足迹");
  stage().touchDown(get<SlidingRow>("小林找房").toStage({300, 50}));
  leads.visit(CAO, BROKER, 0);
  wait(1);
  EXPECT_FALSE(shows("曹颖"));
  // He lifts his finger outside the row, so that this does not count as a tap and the list stays
  // open.
  stage().touchUp({-1, -1});
  see("曹颖");
}

TEST_F(Lists, StayWhereHeReadsOrEditsThemUntilHeIsBackAtTheTop) {
  int ago = 100;
  // Each visitor is one second older than the one before, which fixes the order of the rows. CAO
  // is left out because she has to arrive as a newcomer.
  for (const auto* const person : server.get<localserver::People>().all().first(25))
    if (person->uid != BROKER && person->uid != CAO) leads.visit(person->uid, BROKER, 0, ++ago);
  openFeed("访客足迹");
  const auto placeOf = [this](const QString& name) { return get<SlidingRow>(name).toStage({0, 0}).y(); };
  drag(a<SlidingRow>().nth(5), {0, -0.4});
  // Picks the fourth row on the screen by the end of its online or offline label. Its height must
  // be exactly the same after CAO has arrived.
  const QString name = texts().filter("线)").value(3);
  const double place = placeOf(name);
  leads.visit(CAO, BROKER, 0);
  wait(1);
  EXPECT_EQ(placeOf(name), place);
  const QProperty<int>& news = UnReadNews::getInstance().footPrintNewsNum;
  EXPECT_EQ(news, 1);
  // Scrolls back further than the 0.4 from before, so the list surely reaches its top, where it
  // takes in the newcomer.
  drag(a<SlidingRow>().nth(2), {0, 0.6});
  see("曹颖");
  EXPECT_EQ(news, 0);

  tap("编辑");
  tap("曹颖");
  leads.visit(LIN, BROKER, 1);
  // Leaving the app and returning would normally refresh the list. During editing it must not, or
  // the mark on 曹颖 could be lost before the deletion.
  for (const char* away : {Stage::DEACTIVATE, Stage::ACTIVATE}) stage().dispatchEvent(EventObject(away));
  wait(1);
  tap("删除");
  EXPECT_FALSE(shows("曹颖"));
  leads.visit(demo::SU_TING, BROKER, 1);
  wait(1);
  // Deleting does not end the editing, so newcomers stay out and remain news until 完成.
  EXPECT_FALSE(shows("苏婷"));
  EXPECT_EQ(news, 1);
  tap("完成");
  see("苏婷");
  EXPECT_EQ(news, 0);
}

TEST_F(Lists, AreEditedAndLeftOffline) {
  for (const int post : {0, 1}) leads.visit(LIN, BROKER, post);
  leads.recommend(LIN, BROKER);
  leads.select(LIN, BROKER, "想租两居");
  const struct {
    const char *feed, *nothingToEdit;
    Event<> show;
  } lists[] = {{"访客足迹", "您目前没有任何访客足迹。", ChatListEvent::SHOW_FANGKEZUJI_LIST_VIEW},
               {"智能推荐", "您目前没有任何智能推荐", ChatListEvent::SHOW_ZHINENGTUIJIAN_LIST_VIEW},
               {"精选客户", "您目前没有任何精选客户", ChatListEvent::SHOW_YONGHUTUIJIAN_LIST_VIEW}};
  // All three customers have to be stored before the line goes, because from here on the lists
  // live on the local tables.
  settle();
  goOffline();
  for (const auto& list : lists) {
    // The second broadcast must not open a second page: a single tap on back has to lead to the
    // main screen.
    for (int twice = 0; twice < 2; ++twice) Framework::getInstance().broadcast(list.show);
    see(list.feed);
    rest();
    // The guide covers a list only in some cases, so it is closed where it shows.
    if (shows(icon("recommendList.png"))) tap(icon("recommendList.png"));
    tap("编辑");
    tap("小林找房");
    tap("删除");
    see("还没有");
    tap("编辑");
    EXPECT_EQ(hint(), list.nothingToEdit);
    tap(icon("back.png"));
    EXPECT_EQ(screen(), "MainInterface");
  }
  EXPECT_TRUE(visits().empty() && recommendations().empty());
  EXPECT_TRUE(UserRecommendProxy::getInstance().check_UserRecommend().empty());
}

TEST_F(Lists, EachSelectionOfACustomerIsReadAndDeletedByItself) {
  leads.select(CAO, BROKER, "找个次卧");
  wait(120);
  openFeed("精选客户");
  leads.select(CAO, BROKER, "主卧也可以");
  see("主卧也可以");
  EXPECT_THAT(texts().filter("卧"), ElementsAre("主卧也可以", "找个次卧"));
  tap("找个次卧");
  EXPECT_EQ(screen(), "ChatView");
  see("找个次卧");
  const auto stored = UserRecommendProxy::getInstance().check_UserRecommend();
  // The tapped wish is read, the other by the same customer is not. The table has the older one
  // first, while the list above shows the newer one first.
  EXPECT_THAT(stored, ElementsAre(Field(&UserRecommendRow::markread, 1), Field(&UserRecommendRow::markread, -1)));
  const auto words = ViewNavigator::instance().getViewByClass<ChatView>()->messageData->find(
      [](const MsgItem& one) { return one.text.contains("找个次卧"); });
  ASSERT_TRUE(words);
  EXPECT_EQ(words->time, stored.at(0).time) << "when he came, not when he is read";

  while (screen() == "ChatView") back();
  wait(1);
  tap("找个次卧");
  EXPECT_EQ(screen(), "ChatView");
  // The first opening put his words into the chat. The second must find them there and not add
  // them again.
  EXPECT_EQ(texts().filter("找个次卧").size(), 1) << "his words are not told again";

  while (screen() == "ChatView") back();
  wait(1);
  tap("编辑");
  tap("找个次卧");
  tap("删除");
  wait(1);
  EXPECT_THAT(texts().filter("卧"), ElementsAre("主卧也可以"));
  EXPECT_EQ(UserRecommendProxy::getInstance().check_UserRecommend().size(), 1u);
}

TEST_F(Lists, KeepWhatHeHasMarkedWhenACustomersProfileIsLate) {
  server["user.query"].hold();
  leads.recommend(CAO, BROKER);
  openFeed("智能推荐");
  rest();
  tap("编辑");
  tap("曹颖");
  // The profile arrives after the row was marked and renews it. The mark has to survive, or the
  // deletion would remove nothing.
  server["user.query"].release();
  wait(1);
  tap("删除");
  see("还没有推荐的客户");
}

TEST_F(Lists, NoSelectedCustomerComesTwiceWithTheSameWish) {
  for (int i = 0; i < 5; ++i) leads.welcome(BROKER);
  settle();
  const auto stored = UserRecommendProxy::getInstance().check_UserRecommend();
  // A set keeps equal pairs of customer and wish once, so equal sizes prove that no pair was
  // stored twice. The check for more than three rows keeps an empty table from passing.
  std::set<std::pair<QString, QString>> wishes;
  for (const UserRecommendRow& one : stored) wishes.emplace(one.fromuid, one.message);
  EXPECT_GT(stored.size(), 3u);
  EXPECT_EQ(wishes.size(), stored.size());
}

TEST_F(Lists, WordsThatCannotBeStoredAreToldTheNextTime) {
  leads.select(CAO, BROKER, "找个次卧");
  openFeed("精选客户");
  {
    SQLite::Database other(SQLConnect::getInstance().file_PrivateDB().toStdString(), SQLite::OPEN_READWRITE);
    // Takes the write lock of the same database from a second connection: the app can still read,
    // but its writes fail. The lock ends with the block, when the connection is closed and its
    // transaction rolled back.
    other.exec("BEGIN IMMEDIATE");
    tap("找个次卧");
    wait(1);
    EXPECT_EQ(screen(), "ChatView");
  }
  if (shows("确定")) tap("确定");
  // At most three steps back, so that a chat that will not close fails the test instead of hanging
  // it.
  for (int i = 0; i < 3 && screen() == "ChatView"; ++i) back();
  wait(1);
  tap("找个次卧");
  EXPECT_EQ(screen(), "ChatView");
  EXPECT_EQ(texts().filter("找个次卧").size(), 1);
}

TEST_F(Lists, ARecommendationCountsDownFromItsArrival) {
  // Ten minutes run from the arrival, rounded to the nearest minute. After 270 seconds 330 are
  // left, which is 5.5 and gives 6; after 271 it is 5. At 30 seconds left it still says one
  // minute, below that it counts seconds. A time in the future, as with -3600, stays at ten.
  const std::pair<qint64, QString> ages[] = {{-3600, "10分钟"}, {0, "10分钟"},  {270, "6分钟"},
                                             {271, "5分钟"},    {570, "1分钟"}, {571, "29秒"}};
  ZNTJListData customer;
  for (const auto& [seconds, left] : ages) {
    customer.time = Clock::instance().now() - seconds * 1000;
    EXPECT_EQ(customer.timeLeft(), left);
  }

  // Arrived 600 seconds ago with 600 seconds to live, so it has just expired. It is listed but not
  // counted, which leaves 1 for CAO.
  PushNotifyRow old{0, Clock::instance().now() - 600'000, 600,
                    QString("<p><uid>%1</uid><uName>老客户</uName><price>3-5</price></p>").arg(WANG)};
  PushNotifyProxy::getInstance().insert_Notify(old);
  leads.recommend(CAO, BROKER);
  tap("消息");
  EXPECT_EQ(countOf("智能推荐"), 1);
  tap("智能推荐");
  tap(icon("recommendList.png"));
  see("推荐商圈：朝阳 国贸");
  see("曹颖 (在线)");
  see("剩余10分钟");
  see("面议");
  tap("已过期");
  see("抱歉该条推荐信息已过期，无法推送房源信息");
  EXPECT_FALSE(shows("发送"));
  back();
  EXPECT_FALSE(shows(icon("recommendList.png")));
}

TEST_F(Lists, WhoIsNoMemberReadsThatTodaysRecommendationsAreUsedUpOnceTheyAre) {
  auto& state = server.get<localserver::People>().find(BROKER)->state;
  state.set_vipstate(false);
  // The list copies both numbers before the loop changes the state. Despite its name, remaincounts
  // acts as the number used: the notice must show when it equals maxcounts.
  for (const quint32 today : {state.remaincounts(), state.maxcounts()}) {
    state.set_remaincounts(today);
    logIn(demo::BROKER);
    tap("推荐");
    EXPECT_EQ(shows("今天的客户已经推荐完了"), today == state.maxcounts());
  }
}

TEST_F(Lists, WhoGetsNoRecommendationsIsNotToldToPrepareForThem) {
  tap("推荐");
  see("有客户找房时会第一时间推荐给您");
  // The same button has to explain itself differently to a merchant who gets no recommendations,
  // and must not promise him any.
  logIn(demo::OTHER);
  tap("推荐");
  see("智能推荐仅向房产经纪人开放");
  EXPECT_FALSE(shows("有客户找房时会第一时间推荐给您"));
}

}  // namespace
}  // namespace velmora
