/*
 * Drives the app against a local server through a broker's desks for homes to let and for sale,
 * and checks both what the screen shows and which calls the server got. A test logs in and opens a
 * desk with enter(), then ticks, pushes or refreshes rows, or reports a change as the detail
 * screen would. Answers are held back, failed or replaced by the name of the call: a rule set with
 * next() is spent on one call, while the others stay until mend() or release(). Many tests depend
 * on the exact order of holding, tapping and releasing.
 */
#include "contacts/ContactEvents.h"
#include "driver/Story.h"
#include "events/OwnPostsEvents.h"
#include "house/ListingEvents.h"
#include "house/listings/HousePostLstData.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/house/Auctions.h"
#include "localserver/line/IMServer.h"
#include "localserver/pay/Till.h"
#include "localserver/people/People.h"
#include "localserver/posts/Elsewhere.h"
#include "localserver/posts/Posts.h"
#include "model/Friend.h"
#include "model/UserInfo.h"
#include "model/VipBrokerData.h"
#include "mvc/Framework.h"
#include "runtime/Stage.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/TextInput.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// Base of the tests on a broker's 78 homes to let. Five of them are pushed, and five more can be pushed. The first four
// in the list, FIRST to FOURTH, are not pushed. The fifth, PUSHED, is.
class ListingLists : public Story {
 protected:
  static constexpr localserver::Id FIRST = demo::TWO_ROOMS_TO_LET, SECOND = demo::STUDIO_TO_LET,
                                   THIRD = demo::SHARED_ROOM;
  static constexpr localserver::Id FOURTH = demo::PORTFOLIO[0], PUSHED = demo::PORTFOLIO[1];
  static constexpr char LIST[] = "vip.get_fangchan_postlist";

  localserver::Person& broker() { return *server.get<localserver::People>().find(demo::BROKER.uid); }
  // The id must belong to one of the broker's posts, because the result of the search is
  // dereferenced at once.
  QString title(const QString& id) {
    return std::ranges::find(broker().posts, id.toULongLong(), &localserver::Post::id)->text;
  }
  // The last tap closes the guide that covers the desk at its first opening. Tests that open the
  // desk again tap its row alone.
  void enter(const char* deskRow = "租房管理") {
    logIn(demo::BROKER);
    tap(deskRow);
    tap(icon("guideList.png"));
  }
  // In batch mode, a tap on a title ticks the row. Outside it, the same tap opens the detail
  // screen, so a batch must have been started first.
  void tick(const QStringList& ids) {
    for (const QString& id : ids) tap(title(id));
  }
  // Needs a batch with at least one ticked row. The confirmation leads to the choice of days, and
  // that choice sets off the calls.
  void pushFor(const char* days) {
    tap("确认推送");
    tap(days);
  }
  // Returns the ids of the broker's listings whose titles are among these texts, in the order of the texts.
  QStringList idsAmong(const QStringList& seen) {
    // Texts that are no title, such as dates and counts, drop out. A title that is shown twice
    // gives its id twice, which lets a test find duplicate rows.
    QStringList ids;
    for (const QString& text : seen)
      if (const auto post = std::ranges::find(broker().posts, text, &localserver::Post::text);
          post != broker().posts.end())
        ids.append(QString::number(post->id));
    return ids;
  }
  QStringList inSight() { return idsAmong(texts()); }
  bool hintWarns() { return TinyAlertView::instance().currentState() == TinyAlertMode::STATE_WARN; }
  // Sends the event by which the detail screen reports what it has done to this listing.
  void report(const QString& id, const char* change) {
    // The event carries a fresh object and not the one that a list holds, so a list can match it
    // only by its contents, such as tid.
    const auto listing = std::make_shared<HousePostLstData>();
    listing->tid = id;
    listing->title = title(id);
    listing->refreshNum = 0;
    listing->sincerityRefreshCount = 0;
    Framework::getInstance().broadcast(IMEvent::POST_STATUS_CHANGE_SUCCESS, listing, QString(change));
  }
  // The caller must have held the call before sending it. The chat covers the list before the
  // answer is released, so the batch ends out of sight and its result has to be told over the
  // chat. A failed assertion ends only this helper, not the test that called it.
  void endUnderAChat(const char* call, const char* words) {
    const auto customer = std::make_shared<Friend>();
    customer->uid = demo::LIN;
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    waitUntil([this] { return screen() == "ChatView"; });
    server[call].release();
    see(words);
    while (screen() != "ZFVipHouseListView") ASSERT_TRUE(back());
  }
  void visit(const QString& id) {
    tap(title(id));
    while (screen() != "ZFVipHouseListView") ASSERT_TRUE(back());
  }
};

// The stock tab is loaded on entry and the marked tab on its first tap. The return to the stock
// tab must ask for nothing.
TEST_F(ListingLists, EachTabAsksForItsOwnListOnceAndTheStockPagesToItsEnd) {
  enter();
  see("租房管理-库存房源");
  see("剩余推送：5");
  EXPECT_EQ(server["/promotecount"].last().value("cateId"), "8|10");
  see("富力城　6800元");
  ASSERT_EQ(server[LIST].count(), 1);
  // The bodies are compared byte for byte, so a field that is added, dropped or sent in another
  // order fails here.
  EXPECT_EQ(server[LIST].last().body.toHex(' '), "08 01 10 08 10 0a 18 01 20 23 28 cd 8f 06 30 00");
  tap("诚信房源");
  see("租房管理-诚信房源");
  EXPECT_EQ(server[LIST].last().body.toHex(' '), "10 08 10 0a 18 01 20 23 30 04");
  tap("库存房源");
  EXPECT_EQ(idsAmong(scrollToEnd()).size(), 78);
  // The first "1" belongs to the stock tab, the second to the marked one. Scrolling through the 78
  // homes adds pages 2 and 3, and the end of the list asks for no fourth page.
  EXPECT_THAT(server[LIST].values("pagenum"), ElementsAre("1", "1", "2", "3"));

  // The guide has been closed once, so the second opening must go straight to the list.
  back();
  tap("租房管理");
  see(title(FIRST));
  EXPECT_FALSE(shows(icon("guideList.png")));
}

TEST_F(ListingLists, AMarkThatTheMembershipLacksIsNotAskedFor) {
  broker().membership.mutable_vip_infos()->RemoveLast();  // the broker may no longer mark listings as tax-free
  enter();
  tap("诚信房源");
  see("诚信刷新2");
  back();
  tap("二手房管理");
  // Counted only now, because opening the second desk has loaded its own stock list. From here on,
  // neither the closed tab nor its batch button may add a call.
  const int asked = server[LIST].count();
  tap("免税房源");
  see("您尚未开通免税房源服务");
  tap("批量刷新");
  EXPECT_FALSE(shows("取消操作"));
  EXPECT_EQ(server[LIST].count(), asked);
}

// Tries both marks on both listings, four rounds in all. The switch on the detail screen may be on
// only where the listing's own mark is the one that was set.
TEST_F(ListingLists, AListingHasOnlyTheMarkThatWasSet) {
  using namespace velmora::proto::vip;
  const struct {
    localserver::Id id;
    const char *list, *mark;
    int kind;
  } marks[] = {{FIRST, "租房管理", "诚信房源", QRN_REALHOUSE},
               {demo::THREE_ROOMS_FOR_SALE, "二手房管理", "免税房源", QRN_FREETAX}};
  logIn(demo::BROKER);
  for (const auto& set : marks)
    for (const auto& one : marks) {
      // Assigning the whole map drops the entry of an earlier round, so the listing has refreshes
      // of one kind only.
      server.get<localserver::Posts>().standing({one.id}).refreshes = {{set.kind, 3}};
      tap(one.list);
      while (shows(icon("guideList.png"))) tap(icon("guideList.png"));
      tap(title(one.id));
      see("房源详情");
      rest();
      EXPECT_EQ(get<ToggleSwitch>(a<ToggleSwitch>().near(one.mark)).selected(), one.kind == set.kind) << set.mark;
      while (screen() != "MainInterface") ASSERT_TRUE(back());
    }
}

TEST_F(ListingLists, ABatchPushCountsWhatWasDoneAndMovesItToThePushedTab) {
  enter();
  tap("推送房源");
  tap("库存房源");
  tap("批量推送");
  // PUSHED is already pushed, so the tap on it gives a hint and no tick. That is why three calls
  // follow and not four.
  tick({FIRST, SECOND, THIRD, PUSHED});
  EXPECT_EQ(hint(), "信息已推送过");
  // This refusal has no words, so the hint gives the two numbers without a reason. It applies to
  // SECOND until mend() below.
  server["/promote"].with("infoId", SECOND).say(R"({"msg":"","bizCode":"0"})");
  pushFor("3天");
  EXPECT_EQ(hint(), "2条推送成功\n1条推送失败");
  EXPECT_TRUE(hintWarns());
  EXPECT_THAT(server["/promote"].values("infoId"), ElementsAre(FIRST, SECOND, THIRD));
  EXPECT_THAT(server["/promote"].values("promotionDays"), ElementsAre("3", "3", "3"));
  EXPECT_THAT(server["/promote"].values("productId"), ElementsAre("100301", "100301", "100301"));
  // Only what succeeded is taken off: 5 - 2 = 3 here, and 3 - 1 = 2 after the second batch.
  see("剩余推送：3");
  EXPECT_FALSE(shows("全选"));
  server["/promote"].mend();
  tap("批量推送");
  tick({SECOND});
  pushFor("3天");
  EXPECT_EQ(hint(), "1条推送成功");
  EXPECT_FALSE(hintWarns());
  see("剩余推送：2");
  tap("推送房源");
  // The new rows stand in the order of the stock list, before PUSHED. The order of their pushes,
  // in which SECOND came last, does not matter.
  EXPECT_THAT(inSight().mid(0, 4), ElementsAre(FIRST, SECOND, THIRD, PUSHED));
  EXPECT_FALSE(shows("已刷新-"));

  back();
  tap("租房管理");
  see("剩余推送：2");  // now the server's number, not the app's own count
}

TEST_F(ListingLists, HeReadsWhyABatchCouldNotPushAll) {
  enter();
  tap("批量推送");
  tap("全选");
  pushFor("1天");
  // The number of rows that 全选 ticks is not fixed here, so it is taken from the calls: whatever
  // goes beyond the five allowed pushes must have been refused.
  const qsizetype refused = server["/promote"].count() - 5;
  ASSERT_GT(refused, 0);
  const QString words = QString("%1条推送失败\n可推送条数已用完").arg(refused);
  EXPECT_EQ(hint(), "5条推送成功\n" + words);
  EXPECT_TRUE(hintWarns());
}

// Batch mode goes on when the tab changes, but ticks do not carry over. Rows that were ticked for
// a refresh must therefore not be pushed from the stock tab.
TEST_F(ListingLists, TicksOfAnotherTabAreNeverPushed) {
  enter();
  tap("推送房源");
  tap("批量刷新");
  tick({PUSHED});
  tap("诚信房源");
  tap("全选");
  tap("库存房源");
  tick({SECOND});
  pushFor("1天");
  EXPECT_THAT(server["/promote"].values("infoId"), ElementsAre(SECOND));

  // SECOND is pushed by now, and PUSHED was from the start, so 全选 has to pass over both. The one
  // call for SECOND is the one from before.
  tap("批量推送");
  tap("全选");
  pushFor("1天");
  EXPECT_EQ(server["/promote"].values("infoId").count(SECOND), 1);
  EXPECT_EQ(server["/promote"].values("infoId").count(PUSHED), 0);
}

TEST_F(ListingLists, ALateAnswerStillShowsAndNothingIsPushedTwice) {
  enter();
  tap("批量推送");
  tick({FIRST});
  // The server carries out a held push and keeps back only its answer. FIRST is thus already
  // pushed while the app cannot know it.
  server["/promote"].hold();
  pushFor("1天");
  see("1条还没有收到回复", 16);
  EXPECT_FALSE(hint().contains("成功"));
  EXPECT_TRUE(hintWarns());

  tap("批量推送");
  tick({FIRST, SECOND});
  pushFor("1天");
  // The second batch sends SECOND alone, as the outcome for FIRST is still open.
  EXPECT_THAT(server["/promote"].values("infoId"), ElementsAre(FIRST, SECOND));
  server["/promote"].release();
  see("剩余推送：3");
  wait(17);  // an alert asks whether to push the first listing again, and the broker takes a while to answer
  // The wait above is longer than the limit of 16 within which the missing answer was reported.
  // The time that the broker takes to decide must not count as a missing answer.
  EXPECT_EQ(hint(), "");
  tap("确定");
  see("条推送成功");
  // Both listings count as done, but FIRST only because its earlier push turned out to have
  // worked.
  EXPECT_EQ(hint(), "2条推送成功\n成功的当中有1条上一次已经成功，这一次没有推送");
}

TEST_F(ListingLists, ARowFollowsWhatItsDetailHasRead) {
  enter();
  tap("推送房源");
  // With this call failing, the count of 9 can reach the detail screen and the row only through
  // the other answer.
  server["vip.get_fangchan_post_info"].fail();
  // The listing has been refreshed on another phone meanwhile.
  server["/infoispromte"].say(R"({"data":{"isPromote":true,"refreshedCount":9}})");
  tap(title(PUSHED));
  see("刷新次数：9");
  ASSERT_TRUE(back());
  see("已刷新9");
}

TEST_F(ListingLists, APageMadeBeforeAPushIsAskedForAgain) {
  enter();
  // The pull is the second list call. Its answer is made before the push and delivered after it,
  // so it still has FIRST as not pushed. The app has to ask a third time to show the row as it is.
  server[LIST].next().hold();
  pull();
  tap("批量推送");
  tick({FIRST});
  pushFor("1天");
  see("1条推送成功");
  server[LIST].release();
  waitUntil([this] { return server[LIST].count() == 3; });
  see(Target("已推送").near(title(FIRST)));
}

TEST_F(ListingLists, ABatchIsToldUnderAChatAndKeepsItsTicksWhileTheLineIsDown) {
  enter();
  tap("批量推送");
  tick({FIRST});
  server["/promote"].next().hold();
  pushFor("1天");
  endUnderAChat("/promote", "1条推送成功");

  // The batch has stayed open under the chat, so SECOND can be ticked without starting a new one.
  tick({SECOND});
  server.get<localserver::IMServer>().gone();
  // The app must have noticed the loss first. Otherwise the push would be sent instead of being
  // refused with a hint.
  waitUntil([] { return !UserInfo::isOnline; });
  pushFor("1天");
  EXPECT_EQ(hint(), "您已掉线，正在重新连接，请稍后再试");
  // The refused push costs him no ticks, and the server has still heard of FIRST alone.
  see(icon("radioSelectd.png"));
  EXPECT_THAT(server["/promote"].values("infoId"), ElementsAre(FIRST));
}

TEST_F(ListingLists, WhatABatchHasRefreshedUnderAChatIsNotRefreshedWithTheNextOne) {
  enter();
  tap("推送房源");
  tap("批量刷新");
  tick({PUSHED});
  server["/refresh"].next().hold();
  tap("确认刷新");
  endUnderAChat("/refresh", "1条刷新成功");
  // PUSHED heads this tab, so the row at index 1 is another listing. If the tick on PUSHED had
  // outlived its refresh, the last check would find its id twice.
  const QString next = inSight().at(1);
  tick({next});
  tap("确认刷新");
  EXPECT_THAT(server["/refresh"].values("infoId"), ElementsAre(PUSHED, next));
}

TEST_F(ListingLists, ALateAnswerLeavesTheNextOpeningAlone) {
  enter();
  tap("批量推送");
  tick({FIRST});
  server["/promote"].hold();
  pushFor("1天");
  back();
  tap("二手房管理");
  tap("推送房源");
  // The answer for the rental desk arrives while the sales desk is open. It must neither add a row
  // here nor lower this desk's own number, which stays at 7.
  server["/promote"].release();
  EXPECT_FALSE(inSight().contains(FIRST));
  tap("库存房源");
  see("剩余推送：7");
}

TEST_F(ListingLists, BatchRefreshesRaiseTheirOwnCounts) {
  enter();
  tap("推送房源");
  tap("批量刷新");
  tap("全选");
  // One of the five rows is refused with words, which the hint repeats under the two numbers. Only
  // the four successes are taken off: 30 - 4 = 26.
  server["/refresh"].with("infoId", PUSHED).say(R"({"msg":"刷新过于频繁","bizCode":0})");
  tap("确认刷新");
  EXPECT_EQ(hint(), "4条刷新成功\n1条刷新失败\n刷新过于频繁");
  see("剩余刷新：26");
  // The counts come in the order of the rows. PUSHED, the first one, keeps its number, and the
  // other four have gone up by one.
  EXPECT_THAT(texts().filter("已刷新"), ElementsAre("已刷新1", "已刷新1", "已刷新4", "已刷新3", "已刷新2"));

  tap("诚信房源");
  tap("批量刷新");
  // The tap on the row's count ticks the row. The next tap is on the batch button, whose label has
  // no number.
  tap(Target("诚信刷新2").nth(0));
  tap("诚信刷新");
  EXPECT_EQ(hint(), "1条刷新成功");
  EXPECT_EQ(texts().filter("诚信刷新").first(), "诚信刷新3");
  EXPECT_TRUE(log.lines.filter(demo::BROKER.password).isEmpty());
  // A refusal by error code alone has no words to show, so the hint is the general 刷新失败.
  proto::vip::COperatorFangChanPostResp refusal;
  refusal.set_error_code(5);
  server["vip.fangchan_post_operator"].say(QByteArray::fromStdString(refusal.SerializeAsString()));
  tap("批量刷新");
  tap("全选");
  tap("诚信刷新");
  EXPECT_EQ(hint(), "刷新失败");
  tap("推送房源");
  // Refreshes of marked listings do not draw on this number, so it is the same as before.
  see("剩余刷新：26");
}

TEST_F(ListingLists, ARefreshedListingHasOneDateInAllLists) {
  // Puts the last refresh back by eight days, in seconds, before the list is loaded. Without this,
  // the row could show today's date before any refresh.
  server.get<localserver::Posts>().standing(*localserver::Posts::find(broker(), PUSHED)).refreshed -= 8 * 24 * 3600;
  // Reads the text right after the title, where the row has its date. The title must be in sight:
  // otherwise indexOf() gives -1, and the first text of the screen would be read.
  const auto day = [this] { return texts().value(texts().indexOf(title(PUSHED)) + 1); };
  enter();
  EXPECT_NE(day(), today().toString("MM-dd"));
  tap("推送房源");
  tap("批量刷新");
  tick({PUSHED});
  tap("确认刷新");
  EXPECT_EQ(hint(), "1条刷新成功");
  for (const char* tab : {"推送房源", "库存房源"}) {
    tap(tab);
    EXPECT_EQ(day(), today().toString("MM-dd")) << tab;
  }
}

TEST_F(ListingLists, APostThatIsTakenLateMovesNoRowThatHeReads) {
  enter();
  for (const char* tab : {"库存房源", "在线推广"}) {
    tap(tab);
    scrollToEnd();
    const QStringList read = texts();
    // The copy is made on the server, and the app learns of it through the broadcast. A row put in
    // above would shift everything he has scrolled to, so the texts must stay the same.
    server.get<localserver::Elsewhere>().copy(demo::BROKER.uid, FIRST);
    Framework::getInstance().broadcast(OwnPostsEvent::POSTS_CHANGED);
    wait(1);
    EXPECT_EQ(texts(), read);
  }
}

TEST_F(ListingLists, APushWhoseAnswerIsLateIsTakenOffThePushesLeftOnce) {
  enter();
  see("剩余推送：5");
  server["/promote"].next().hold();
  tap(title(FIRST));
  tap("优先推送");
  tap("3天");
  while (screen() != "ZFVipHouseListView") ASSERT_TRUE(back());
  // The answer comes when the detail screen is already closed. One push costs one, 5 - 1 = 4, and
  // a 3 would mean that it was counted in two places.
  server["/promote"].release();
  waitUntil([this] { return !hint().isEmpty(); });
  wait(1);
  EXPECT_TRUE(shows("剩余推送：4"));
  while (screen() != "MainInterface") ASSERT_TRUE(back());
  see("剩余刷新30次，剩余推送4条");
}

TEST_F(ListingLists, MarkedListingsAreRefreshedAgainAndAgain) {
  enter();
  // This handle is taken before the first call but still reads the calls made later.
  const auto marks = server["vip.fangchan_post_operator"];
  for (const auto& [desk, tab, refresh, mark] :
       {std::tuple("租房管理", "诚信房源", "诚信刷新", "4"), std::tuple("二手房管理", "免税房源", "免税刷新", "5")}) {
    while (screen() != "MainInterface") ASSERT_TRUE(back());
    tap(desk);
    tap(tab);
    // The second round shows that rows which were just refreshed can be ticked and refreshed again
    // without a warning.
    for (const char* time : {"first", "second"}) {
      tap("批量刷新");
      tap("全选");
      tap(refresh);
      see("条刷新成功");
      EXPECT_FALSE(hintWarns()) << tab << ", " << time;
    }
    EXPECT_EQ(marks.last().value("qrn_type"), mark);
  }
}

TEST_F(ListingLists, TheRowOfAPinnedListingSaysSoWhenHeIsBack) {
  // Asks for the icon at index 0, 1, 2 and so on until one is not shown. With two icons in sight,
  // index 2 fails and the count is 2.
  const auto pinned = [this] {
    int count = 0;
    while (shows(icon("ding.png").nth(count))) ++count;
    return count;
  };
  enter();
  tap("在线推广");
  see("推广余额：226.5元");
  // The balance changes on the server while the list is open: 226.5 + 10 = 236.5. The pin then
  // costs 12.5, which leaves 224.
  server.get<localserver::Till>().settle(broker(), "an order", 10);
  see("推广余额：236.5元");
  const int before = pinned();
  tap("双井富力城 两居室");
  tap("置顶");
  tap("确认置顶");
  see("置顶中");
  while (screen() == "EstateDetailView") back();
  see("推广余额：224元");
  EXPECT_EQ(pinned(), before + 1);
}

TEST_F(ListingLists, WhatIsNoFigureReadsAsDashes) {
  server["/promotecount"].say("<html>502</html>");
  // A balance of -1024 yuan means that paid publishing is not open to the broker.
  server["vip.get_account_balance"].say(QByteArray::fromHex("09 00 00 00 00 00 00 90 c0"));
  enter();
  // A push is sent while the number of pushes left is unknown. Taking one off must leave the
  // dashes and not produce a figure.
  tap("批量推送");
  tick({FIRST});
  pushFor("1天");
  see("剩余推送：--");
  tap("在线推广");
  see("推广余额：--元");
  back();
  server["vip.get_account_balance"].mend();
  // A small negative balance is a real one and shows as a figure, unlike the special one above.
  for (const auto& [balance, shown] :
       {std::pair("", "推广余额：--元"), {"09 00 00 00 00 00 00 0c c0", "推广余额：-3.5元"}}) {
    server["vip.get_account_balance"].say(QByteArray::fromHex(balance));
    // The desk is opened anew in each round, so that it asks for the balance again.
    tap("租房管理");
    tap("在线推广");
    see(shown);
    back();
  }
}

TEST_F(ListingLists, OnlyThePromotionChosenLastShows) {
  enter();
  tap("在线推广");
  see("推广余额：226.5元");
  see(icon("jing.png"));
  // The list of pinned homes is kept waiting until the smart promotion has been chosen. Its late
  // answer must not replace the newer choice.
  server["/business/top/getlist"].hold();
  tap("筛选");
  tap("置顶");
  tap("筛选");
  tap("智能推广");
  server["/business/top/getlist"].release();
  see("租房管理-智能推广");
  const QStringList seen = scrollToEnd();
  EXPECT_EQ(idsAmong(seen).size(), 10);
  // Ten homes and ten state words: no row lacks its state, and no pinned home is mixed in.
  EXPECT_EQ(seen.count("使用中") + seen.count("已暂停"), 10);
  EXPECT_EQ(server["/business/advt/getlist"].last().value("cid"), "8|10");

  // Add a bid for the second listing, without a price. The list must leave this listing out.
  server.get<localserver::Auctions>().bidsOf(broker()).append({1, broker().posts[1], 1195});
  tap("筛选");
  tap("竞价");
  see("2个区域");
  see("昨日浏览8");  // the listing's views of yesterday, which the other lists show, too
  EXPECT_THAT(inSight(), ElementsAre(FIRST));
}

TEST_F(ListingLists, APromotionThatEndsOnceHeIsBackReadsSo) {
  using localserver::Standing;
  const struct {
    const char* kind;
    std::vector<Target> end;
    const char *call, *told;
    Standing::Paid Standing::*state;
  } ends[] = {{"置顶", {"取消置顶", "确定"}, "/business/top/canceltop", "取消置顶成功", &Standing::top},
              {"智能推广", {a<ToggleSwitch>()}, "/business/advt/updatestate", "操作成功", &Standing::smart}};
  const char* const home = "双井富力城 一居室";
  // Refers to the server's own data, through which the test ends the promotion further down.
  Standing& standing = server.get<localserver::Posts>().standing(
      *std::ranges::find_if(broker().posts, [=](const auto& post) { return post.text.startsWith(home); }));
  // Counts the state words of both promotions, so one lambda serves both rounds. Only the
  // difference from the number taken before matters.
  const auto running = [this] { return texts().count("置顶中") + texts().count("使用中"); };
  enter();
  tap("在线推广");
  for (const auto& one : ends) {
    tap("筛选");
    tap(one.kind);
    see(home);
    const auto before = running();
    // This rule and the next one apply to the same call: it gets the answer set below, but not
    // before release().
    server[one.call].next().hold();
    // Report success, but do not end the promotion yet. That happens below, once the broker is back in the list.
    server[one.call].next().say(R"({"respCode":0})");
    tap(home);
    tap(one.kind);
    for (const Target& step : one.end) tap(step);
    while (screen() != "ZFVipHouseListView") ASSERT_TRUE(back());
    // For the smart promotion, the broker also opens the list anew: a list that was opened after the change was sent
    // must show its result, too.
    if (one.state == &Standing::smart) {
      back();
      for (const char* step : {"租房管理", "在线推广", "筛选", one.kind}) tap(step);
      see(home);
    }
    rest();
    EXPECT_EQ(running(), before);
    // The server's state changes before the answer is released, since a list that asks again on
    // that answer must already get the ended state.
    standing.*one.state = Standing::OVER;
    server[one.call].release();
    see(one.told);
    rest();
    EXPECT_EQ(running(), before - 1) << one.kind;
  }
}

TEST_F(ListingLists, APromotionThatEndsWhileTheListIsCoveredReadsSo) {
  const QString home = "双井富力城 一居室";
  enter();
  tap("在线推广");
  tap("筛选");
  tap("智能推广");
  see(home);
  const auto running = texts().count("使用中");
  // The list's answers now come late, and the change is made while the list is covered. The row
  // must show the new state all the same.
  server["/business/advt/getlist"].late(500);
  tap(home);
  tap("智能推广");
  tap(a<ToggleSwitch>());
  see("推广已暂停");
  while (screen() != "ZFVipHouseListView") ASSERT_TRUE(back());
  rest();
  EXPECT_EQ(texts().count("使用中"), running - 1);
}

TEST_F(ListingLists, ARefusedPromotionListIsNoEmptyOne) {
  enter();
  const auto promoted = server["/business/getlist"];
  // A refusal shows an error with a retry button, and not the words for an empty list.
  promoted.next().refuse(-1);
  tap("在线推广");
  see("网络不给力哦~~~");
  // Three awkward rows: tabs in a title become spaces, a missing title gets a placeholder, and an
  // id that is not a plain number removes the row. An id may come as a number or as a string.
  promoted.next().say(
      "{\"respData\":[{\"infoId\":7,\"title\":\"南\t北\t通透\"},{\"infoId\":\"8\"},"
      "{\"infoId\":\"9&productId=1\",\"title\":\"坏编号\"}]}");
  tap("重试");
  see("南 北 通透");
  see("(暂无标题)");
  EXPECT_FALSE(shows("坏编号"));

  // With rows already loaded, a refusal gives only a hint and leaves them in place.
  promoted.next().refuse(-1);
  pull();
  EXPECT_EQ(hint(), "网络不给力哦~~~");
  see("南 北 通透");

  // A success without data is a truly empty list. There is nothing to filter then, so the filter
  // must not offer its choices.
  promoted.next().say(R"({"respCode":0})");
  wait(3);
  pull();
  see("您还没有对任何信息进行过商业推广");
  tap("筛选");
  EXPECT_FALSE(shows("智能推广"));
}

TEST_F(ListingLists, AListThatAChatCoveredWhileItLoadedTakesTouches) {
  server[LIST].next().hold();
  enter();
  // The message arrives while the app is in the background, and its notification leads to the
  // chat. The list's answer then comes while the chat covers the list, whose rows must take taps
  // afterwards.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
  wait(2);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  tapNotification("在吗");
  waitUntil([this] { return screen() == "ChatView"; });
  server[LIST].release();
  back();
  tap("批量推送");
  tick({FIRST});
  see(icon("radioSelectd.png"));
}

TEST_F(ListingLists, TheListsFollowWhatIsDoneToOneListing) {
  using namespace PostLstStatusType;
  enter();
  // Loads all four tabs first, so that the events have to change lists that are already there. A
  // tab loaded later would show the server's state, which these events do not touch.
  for (const char* tab : {"推送房源", "诚信房源", "在线推广", "库存房源"}) tap(tab);
  visit(PUSHED);
  report(PUSHED, VIPPOST_CANCELPUSH);
  EXPECT_FALSE(shows("已推送"));
  visit(FOURTH);
  report(FOURTH, VIPPOST_PUSH);
  // The push and the mark bring FOURTH into further tabs, where it must stand exactly once.
  report(FOURTH, VIPPOST_REALHOUSE);
  for (const char* tab : {"推送房源", "诚信房源", "在线推广"}) {
    tap(tab);
    EXPECT_EQ(inSight().count(FOURTH), 1) << tab;
    EXPECT_FALSE(inSight().contains(PUSHED)) << tab;
  }
  report(FOURTH, VIPPOST_DELETE);
  for (const char* tab : {"在线推广", "库存房源", "推送房源", "诚信房源"}) {
    tap(tab);
    EXPECT_FALSE(inSight().contains(FOURTH)) << tab;
  }
}

TEST_F(ListingLists, AHomePublishedFromHereIsListedAsItIsWhenTheBrokerComesBack) {
  enter("二手房管理");
  see("剩余推送：7");
  tap("发布");
  tap("二手房");
  tap("请选择小区");
  type("请输入小区名称", "富力");
  tap("富力城");
  type("户型:", "2");
  type("面积:", "87");
  type("售价:", "637");
  tap("发布");
  tap("优先推送");
  tap("3天");
  while (screen() != "ESFVipHouseListView") ASSERT_TRUE(back());
  // The first post is read after publishing, so it is the new home. Its push takes one off: 7 - 1
  // = 6.
  see(Target("已推送").near(broker().posts.first().text));
  EXPECT_EQ(inSight().first(), QString::number(broker().posts.first().id));
  see("剩余推送：6");
}

TEST_F(ListingLists, TheSearchFindsTitlesAndEndsBatchMode) {
  enter();
  tap("批量推送");
  tap("搜索");
  EXPECT_FALSE(shows("全选"));
  const int pages = server[LIST].count();
  // The last home lies on a page that is not loaded. The search looks through loaded rows and asks
  // for no more pages, so the title appears once, in the field itself.
  const QString last = QString::number(localserver::Posts::among(broker(), QList<quint32>{8, 10}).last().id);
  type(a<TextInput>(), title(last));
  wait(3);
  EXPECT_EQ(texts().count(title(last)), 1) << "in the field: that one is not loaded";
  EXPECT_EQ(server[LIST].count(), pages);
  type(a<TextInput>(), "拎包");
  EXPECT_THAT(inSight(), ElementsAre(SECOND));
  visit(SECOND);
  // An event during a search must change the row without bringing back the rows that the search
  // has left out.
  report(SECOND, PostLstStatusType::VIPPOST_PUSH);
  see("已推送");
  EXPECT_THAT(inSight(), ElementsAre(SECOND));
  tap("取消");
  EXPECT_EQ(inSight().first(), FIRST);
}

TEST_F(ListingLists, OtherCategoriesHaveThreeTabsAndAnUnknownOneIsTheFirst) {
  broker().membership.mutable_vip_infos(0)->add_cate_infos()->set_cate_id(13);
  enter();
  back();
  const auto offices = std::make_shared<VipBrokerData>();
  offices->vid = VipBrokerData::CLASSIFY_XZL;
  offices->showName = "写字楼";
  // Three tabs have the numbers 0 to 2. The 3 is out of range and opens the first tab, while the 2
  // below opens the promotions.
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW, offices, 3);
  see("写字楼-库存房源");
  see("您还没有库存房源信息");
  see("发布房源");
  back();
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW, offices, 2);
  see("您还没有对任何信息进行过商业推广");
  // One call in total, so the opening with 3 has not asked for promotions.
  EXPECT_EQ(server["/business/getlist"].values("cid").count(VipBrokerData::CLASSIFY_XZL), 1);
}

}  // namespace
}  // namespace velmora
