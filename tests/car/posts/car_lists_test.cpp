/*
 * Drives the dealer's car list through its screen against a local server, and checks both what the
 * dealer sees and what was asked of the server. A test enters the list, taps the texts on it, and
 * bends chosen server calls: it fails them, scripts their reply, or holds their answers until
 * release. Holding is how a deletion, a push or a change of screen gets between a request and its
 * answer. Rows, hints, request counts and usage reports then show whether the list coped. The last
 * test builds its own screen for house rows instead.
 */
#include "CarStory.h"
#include "car/posts/CarHouseRenderers.h"
#include "car/posts/CarListPanel.h"
#include "localserver/posts/ClickPromotions.h"
#include "localserver/posts/Elsewhere.h"
#include "screens/Screen.h"
#include "services/passport/PPUManager.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/TextInput.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

class CarLists : public CarStory {
 protected:
  // Takes the ids from the panel's data, in list order, so cars scrolled out of view count too,
  // unlike with texts().
  QStringList listed() {
    QStringList ids;
    for (const OwnCar& car : get<CarListPanel>().cars()) ids.append(car->postID);
    return ids;
  }
  // Must start outside batch mode, since the first tap is what enters it. It checks no outcome, so
  // a test can hold or fail the pushes beforehand and judge the result itself.
  void pushThree() {
    tap("批量推送");
    for (const QString id : {FIRST, SECOND, THIRD}) tap(title(id));
    tap("确认推送");
    tap("5天");
  }
};

// Loading more reads page 1 again with a size grown by 20, so an answer holds the earlier rows as
// well. Comparing ids in order with the person's posts reveals doubled, lost and misplaced rows
// alike.
TEST_F(CarLists, LoadingMoreAsksForALongerFirstPageAndDoublesNoRow) {
  enter();
  see("4.2万公里");
  scrollToEnd();
  EXPECT_THAT(server[LIST].values("pagesize"), ElementsAre("20", "40", "60", "80"));
  EXPECT_THAT(server[LIST].values("pagenum"), Each("1"));
  QStringList all;
  for (const auto& post : person().posts) all.append(QString::number(post.id));
  EXPECT_EQ(listed(), all);
}

TEST_F(CarLists, WhoReadsFurtherDownKeepsHisPlaceWhenTheListIsReadAnew) {
  enter();
  scrollToEnd();
  const QString last = title(QString::number(person().posts.last().id));
  tap(last);
  see("车源详情");
  tap("返回");
  settle();
  EXPECT_TRUE(shows(last));

  tap("搜索");
  type(a<TextInput>(), "款");
  scrollToEnd();
  tap(last);
  see("车源详情");
  tap("返回");
  settle();
  EXPECT_TRUE(shows(last)) << "among those that he has found, too";
  // The list still stands at its end here, so a new search word has to bring the first match back
  // into view.
  type(a<TextInput>(), "20");
  see(title(FIRST));
  tap("取消");

  // The site accepts a new post late, so the list is loaded again while the dealer reads it. The rows must not move.
  const QStringList read = texts();
  server.get<localserver::Elsewhere>().copy(demo::DEALER.uid, FIRST);
  Framework::getInstance().broadcast(CarPostEvent::POST_TAKEN);
  settle();
  EXPECT_EQ(texts(), read);
}

TEST_F(CarLists, WhatIsDeletedWhileTheListLoadsStaysAway) {
  enter();
  // The short wait lets the request leave before the deletion is announced. The server itself is
  // told of no deletion, so its answer still contains FIRST and the list has to leave that row
  // out.
  server[LIST].hold();
  get<Pager>().reload();
  wait(0.2);
  Framework::getInstance().broadcast(CarListEvent::POST_DELETED, QString(FIRST));
  server[LIST].release();
  see(title(SECOND));
  EXPECT_FALSE(listed().contains(FIRST));
}

TEST_F(CarLists, EachTabFetchesItsKindAndKeepsItsRowsWhenThatFails) {
  enter();
  tap("批量推送");
  tap("刷新");
  see("未推送");
  EXPECT_FALSE(shows("确认推送"));
  tap("精准推广");
  EXPECT_EQ(texts().count("使用中"), 2);
  EXPECT_EQ(texts().count("暂停中"), 1);
  tap("优先推送");
  EXPECT_EQ(texts().count("推送中"), 2);
  // The types follow the order of the taps: 1 on entering, 2 for 刷新, 4 for 精准推广 and 3 for 优先推送.
  // Types 2 and 4 are the ones that carry a cookie.
  EXPECT_THAT(server[LIST].values("post_type"), ElementsAre("1", "2", "4", "3"));
  QList<bool> withCookie;
  for (const QString& cookie : server[LIST].values("cookie")) withCookie.append(!cookie.isEmpty());
  EXPECT_THAT(withCookie, ElementsAre(false, true, true, false));

  server[LIST].next().fail();
  pull();
  EXPECT_EQ(told(), "服务器繁忙，请稍后再试");
  EXPECT_EQ(listed().size(), 2);
  EXPECT_EQ(reported("car_tab_push").size(), 2);

  // 刷新 is a tab whose request carries the cookie. Without a ppu it must send nothing and say that
  // it is reconnecting.
  PPUManager::getinstance().ppu.clear();
  const int asked = server[LIST].count();
  tap("刷新");
  EXPECT_EQ(server[LIST].count(), asked);
  EXPECT_EQ(told(), "正在重新连接，请稍后再试");
}

TEST_F(CarLists, APostThatIsPushedAgainIsBackAmongThePushed) {
  enter();
  tap("优先推送");
  const QStringList pushed = listed();
  tap(title(PUSHED));
  tap("优先推送");
  tap("确定");
  EXPECT_EQ(told(), "取消推送");
  tap("优先推送");
  tap("3天");
  EXPECT_NE(told(), "");
  // Counted before going back, so that the equal count afterwards proves that the car returned to
  // the list without a new request.
  const int asked = server[LIST].count();
  back();
  EXPECT_THAT(listed(), testing::UnorderedElementsAreArray(pushed));
  EXPECT_EQ(server[LIST].count(), asked);
}

TEST_F(CarLists, APromotionWhoseStateIsUnknownIsNotCalledPaused) {
  enter();
  server["vip.get_cpc_entry"].fail();
  tap("精准推广");
  EXPECT_EQ(listed().size(), 3);
  EXPECT_FALSE(shows("暂停中") || shows("使用中"));
}

TEST_F(CarLists, ThePromotedListPagesToo) {
  for (const auto& post : person().posts.mid(40))
    server.get<localserver::ClickPromotions>().promote(person(), post.id, 3);
  enter();
  tap("精准推广");
  scrollToEnd();
  EXPECT_EQ(listed().size(), 37);
  EXPECT_FALSE(shows("暂停中"));
}

TEST_F(CarLists, APageIsAskedForOnceWhateverIsReadMeanwhile) {
  for (const auto& post : person().posts.mid(40))
    server.get<localserver::ClickPromotions>().promote(person(), post.id, 3);
  enter();
  server["vip.get_cpc_entry"].hold();
  tap("精准推广");
  const int asked = server[LIST].count();
  // The strokes go on until the request for the next page has left. The promotion states released
  // after that must not ask for the same page again, so the count ends at asked + 1.
  server[LIST].next().hold();
  waitUntil([&] {
    stroke({360, 1000}, {360, 300});
    return server[LIST].count() > asked;
  });
  server["vip.get_cpc_entry"].mend();
  server["vip.get_cpc_entry"].release();
  server[LIST].release();
  wait(2);
  EXPECT_EQ(server[LIST].count(), asked + 1);
  EXPECT_EQ(get<CarListPanel>(a<CarListPanel>().nth(0)).cars().size(), 37u);
}

TEST_F(CarLists, ABatchPushTellsWhatWasDoneAndMarksIt) {
  enter();
  server[OPERATOR].with("post_id", SECOND).say(saying(R"({"code":5,"msg":"no"})"));
  pushThree();
  EXPECT_EQ(hint(), "您勾选的信息2条推送成功1条推送失败");
  EXPECT_THAT(server[OPERATOR].values("post_id"), ElementsAre(FIRST, SECOND, THIRD));
  EXPECT_THAT(server[OPERATOR].values("push_days"), Each("5"));
  QStringList pushed;
  for (const OwnCar& car : get<CarListPanel>().cars())
    if (car->pushStatus) pushed.append(car->postID);
  EXPECT_THAT(pushed, UnorderedElementsAre(FIRST, THIRD, PUSHED, demo::SHOWROOM[16]));
  // Four cars are pushed in the data but three labels are on screen, because texts() misses a row
  // that is out of view.
  EXPECT_EQ(texts().count("推送中"), 3);

  tap("批量推送");
  EXPECT_FALSE(shows(icon("radioSelectd.png")));
  tap(title(FIRST));
  EXPECT_EQ(hint(), "信息已推送过");
  EXPECT_EQ(TinyAlertView::instance().currentState(), TinyAlertMode::STATE_WARN);
  // Ticks the cars that are not pushed yet: the 20 of the first page less the 4 pushed ones give
  // 16, which the summary splits into 6 and 10.
  tap("全选");
  tap("确认推送");
  tap("1天");
  EXPECT_EQ(hint(), "您勾选的信息6条推送成功10条推送失败");
  for (const char* key : {"car_batch_click_mypost", "car_batch_operate"}) EXPECT_EQ(reported(key).size(), 2) << key;
  EXPECT_EQ(reported("car_batch_all_select").size(), 1);
}

TEST_F(CarLists, TheSummaryWaitsForSlowAnswers) {
  enter();
  server[OPERATOR].hold();
  pushThree();
  ViewNavigator::instance().pushView(std::make_shared<Screen>());
  back();
  // The three pushes are still unanswered, so confirming once more must send nothing: the count
  // stays at 3.
  tap("确认推送");
  tap("5天");
  EXPECT_EQ(server[OPERATOR].count(), 3);
  wait(7);
  EXPECT_EQ(hint(), "");
  server[OPERATOR].release();
  see("您勾选的信息已经全部推送成功");
  EXPECT_EQ(TinyAlertView::instance().currentState(), TinyAlertMode::STATE_WARN);
}

TEST_F(CarLists, ABatchEndsAndTellsItsFailuresAlsoUnderAnotherScreen) {
  enter();
  // A request that fails counts as unanswered, not as refused. FIRST and THIRD succeed, so the
  // summary reads 2 done, 0 failed, 1 without a reply; a reply with an error code would count as
  // failed.
  server[OPERATOR].with("post_id", SECOND).fail();
  server[OPERATOR].with("post_id", THIRD).hold();
  pushThree();
  ViewNavigator::instance().pushView(std::make_shared<Screen>());
  wait(1);
  server[OPERATOR].release();
  EXPECT_EQ(told(), "您勾选的信息2条推送成功0条推送失败1条还没有收到回复");
  back();
  see(title(FIRST));
}

TEST_F(CarLists, ABatchThatIsDoneUnderAnotherScreenEndsBatchMode) {
  enter();
  server[OPERATOR].hold();
  pushThree();
  ViewNavigator::instance().pushView(std::make_shared<Screen>());
  server[OPERATOR].release();
  EXPECT_EQ(told(), "您勾选的信息已经全部推送成功");
  back();
  see("批量推送");
  // Batch mode ended while the list was covered. The single report after the next back shows that
  // this press was not spent on leaving batch mode.
  EXPECT_FALSE(shows("确认推送"));
  back();
  EXPECT_EQ(reported("mainverticaltab_button_click").size(), 1);
}

TEST_F(CarLists, ABatchTellsItsFailuresAlsoOnceTheListIsLeftAndSparesTheNext) {
  enter();
  server[OPERATOR].fail();
  // Together with fail() this delays the failures until the list has been left, so the summary has
  // to come from a batch whose screen is gone.
  server[OPERATOR].hold();
  pushThree();
  back();
  server[OPERATOR].release();
  EXPECT_EQ(told(), "您勾选的信息3条还没有收到回复");

  tap("车源管理");
  pushThree();
  wait(17);  // the dealer takes a while to answer whether to push again
  // The limit for missing answers, about 16 seconds, must not run while the question is open, as
  // no push of this batch has gone out yet.
  EXPECT_EQ(hint(), "");
  tap("确定");
  back();
  tap("车源管理");
  tap("批量推送");
  server[OPERATOR].release();
  EXPECT_NE(told(), "");
  // The summary of the earlier batch must not end the batch mode that was entered since.
  EXPECT_TRUE(shows("确认推送"));
}

TEST_F(CarLists, PushesWhoseAnswersAreLateShowAfterAllAndAreMadeOnce) {
  enter();
  server[OPERATOR].hold();
  pushThree();
  see("您勾选的信息3条还没有收到回复", 16);
  readHints();
  pushThree();
  tap("取消");  // does not push again, as the first pushes may have succeeded
  EXPECT_EQ(server[OPERATOR].count(), 3);
  server[OPERATOR].release();
  waitUntil([&] { return texts().count("推送中") == 4; });
}

TEST_F(CarLists, WhatHasBeenPushedSinceItWasTickedIsNotPushedAgain) {
  enter();
  // FIRST is pushed from its detail screen and stays unanswered while it is ticked for the batch.
  // The answer comes before the days are chosen, so the batch has to check again when it sends:
  // its only request is for SECOND.
  server[OPERATOR].next().hold();
  tap(title(FIRST));
  tap("优先推送");
  tap("1天");
  back();
  tap("批量推送");
  for (const QString id : {FIRST, SECOND}) tap(title(id));
  tap("确认推送");
  server[OPERATOR].release();
  waitUntil([&] { return texts().count("推送中") == 2; });
  tap("5天");
  see("您勾选的信息已经全部推送成功");
  EXPECT_THAT(server[OPERATOR].values("post_id"), ElementsAre(FIRST, SECOND));
}

TEST_F(CarLists, TheSearchLooksThroughTheLoadedCarsAndEndsWithTheTab) {
  enter();
  tap("批量推送");
  tap("搜索");
  EXPECT_FALSE(shows("确认推送"));
  const auto pages = server[LIST].count();
  const QString last = title(QString::number(person().posts.last().id));
  type(a<TextInput>(), last);
  wait(3);
  EXPECT_EQ(texts().count(last), 1) << "in the field: that one is not loaded";
  EXPECT_EQ(server[LIST].count(), pages);
  type(a<TextInput>(), "七座");
  EXPECT_FALSE(shows("未推送")) << "no row of this list says so";
  tap(title(SECOND));
  see("车源详情");
  // The search shortens the list, so a tapped row must open the car it shows and not the one at
  // that position in the full list.
  EXPECT_EQ(server["vip.get_cpc_entry"].values("info_id").last(), SECOND);
  back();
  tap(Target("显示中").nth(1));
  see(title(FIRST));
  EXPECT_EQ(reported("car_search_click_mypost").size(), 1);
  EXPECT_EQ(reported("car_list_click_mypost").size(), 0);
}

// Both renderers get the same pushed house and the same selection, so the different outcome of the
// tap comes from the renderer alone.
TEST_F(CarLists, OfTheHouseRowsOnlyThatOfTheStockRefusesAPushedHouse) {
  logIn(demo::DEALER);
  const auto house = std::make_shared<PostLstData>();
  house->tid = "7";
  house->community = "一二三四五六七八九十百";
  house->price = "3000元";
  house->status = 2;
  const auto houses = std::make_shared<ListOf<PostLstData>>();
  houses->setItems({house});
  const auto selection = std::make_shared<BatchSelection>();
  selection->setShown(true);
  const auto page = std::make_shared<Screen>();
  const auto list = page->body->add<List>();
  list->setPercentWidth(100);
  list->setPercentHeight(100);
  list->setRenderer<StockHouseRenderer>(selection);
  list->setItems(houses);
  ViewNavigator::instance().pushView(page);

  // The name has eleven characters and is cut to ten before the price.
  see("一二三四五六七八九十　3000元");
  tap("已推送");
  EXPECT_EQ(hint(), "信息已推送过");
  EXPECT_FALSE(selection->has("7"));
  list->setRenderer<PushHouseRenderer>(selection);
  tap("已刷新-");
  EXPECT_TRUE(selection->has("7"));
}

}  // namespace
}  // namespace velmora
