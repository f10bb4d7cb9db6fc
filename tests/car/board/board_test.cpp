/*
 * Checks the board with its two lists of posts as a dealer meets it: loading, choosing an area,
 * failing answers, getting in touch with a poster, and looking after his own posts. The tests put
 * posts into the local server with post() or board, act through the visible texts, and then
 * compare the rows on the screen with the requests that the server has recorded. A scripted answer
 * such as next().fail() has to be in place before the tap or pull that sends the request. Most
 * changes on the server show in the list after the next pull().
 */
#include "BoardStory.h"
#include "car/board/MySelectListTab.h"
#include "car/parts/CollectCarPhotoList.h"
#include "model/Settings.h"
#include "platform/Invocation.h"
#include "screens/share/ShareCom.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/component/Button.h"

namespace velmora {
namespace {

class UrgentLists : public BoardStory {
 protected:
  static constexpr quint64 SELLER = localserver::ids::SELLERS[0];
  // The same label stands in several rows, so a text from the wanted row picks the right button.
  Target entry(const char* label, const char* ofPost) { return Target(label).near(ofPost); }
};

// The two posts arrive after the board has opened and push the older ones down, so a later page
// can bring rows that are listed already. Such rows must be dropped, while loading still goes on
// to the last page.
TEST_F(UrgentLists, NewPostsBetweenThePagesDoNotKeepTheLastOneAway) {
  openBoard();
  post("新发布的一", SELLER);
  post("新发布的二", SELLER);
  scrollToEnd();
  EXPECT_EQ(server[PAGES].values("page"), QStringList({"1", "2", "3", "4"}));
  QStringList ids = listed();
  // removeDuplicates() returns how many entries it took out, so 0 means that no id was listed
  // twice.
  EXPECT_EQ(ids.removeDuplicates(), 0);
  EXPECT_EQ(ids.size(), 88);
  EXPECT_EQ(server[PAGES].last().value("type"), "678460");
  // With no area chosen, the request leaves the field out altogether.
  EXPECT_FALSE(server[PAGES].last().values.contains("city"));
  EXPECT_THAT(log.lines.filter("138001381"), testing::IsEmpty());
}

TEST_F(UrgentLists, HisOwnNewPostLeavesHimWhereHeReads) {
  openBoard();
  // The list has to stand away from its top, or a jump back to the top would not change the texts
  // compared below.
  get<Pager>().list->list->scrollTo(1500);
  wait(1);
  const QStringList read = texts();
  post("刚刚发布");
  Framework::getInstance().broadcast(JJPublishEvents::PUBLISH_SUCCESS);
  wait(1);
  // The news of his own post must not reload the list under his eyes. The post appears with the
  // pull that follows.
  EXPECT_EQ(texts(), read);
  pull();
  EXPECT_TRUE(shows("刚刚发布"));
}

TEST_F(UrgentLists, TheWayBackIsFreeInTheSmallestWindowToo) {
  openBoard();
  stage().setSize(532, 680);
  for (const char* next : {"发布急求", ""}) {
    const auto& back = get<Button>("返回");
    // Both positions are converted to stage coordinates, since the two components have different
    // parents. The right edge of the button may touch the left edge of the tabs but not pass it.
    EXPECT_LE(back.toStage({back.width(), 0}).x(), get<MySelectListTab>().toStage({}).x()) << screen().toStdString();
    if (*next) tap(next);
  }
}

TEST_F(UrgentLists, TheNameOfHisCityIsReadWhole) {
  logIn(demo::DEALER);
  // The city is stored before the board opens, because the board takes its area from there.
  CustomKeyValueProxy::getInstance().insertInfos({{"jiqiu_city", "呼和浩特"}, {"jiqiu_cityID", "3"}});
  tap("急求急售");
  const auto& name = get<TextLabel>("呼和浩特");
  // A label narrower than its text block prefers would cut the name or wrap it.
  EXPECT_GE(name.width(), name.block().preferredSize().width());
}

TEST_F(UrgentLists, OneAreaServesBothListsAndIsTheDealersOwn) {
  openBoard();
  tap("全国");
  pickProvince(3);
  see("广东");
  // The answer for the first list is held back until the second list is shown. When it comes at
  // last, it must not put its rows into the wrong list.
  server[PAGES].next().hold();
  pull();
  tap("急售");
  const QStringList sells = listed();
  server[PAGES].release();
  wait(1);
  EXPECT_EQ(listed(), sells);
  EXPECT_EQ(server[PAGES].last().value("type"), "678461");
  EXPECT_EQ(server[PAGES].last().value("city"), "3,4,222,413,");

  // A push notification opens the board, too, but no second board above an open one.
  for (int i = 0; i < 2; ++i) {
    Invocation::tell({R"({"from":"mipush","messageType":"car_jiqiu_list"})"});
    wait(1);
    see("发布急求");
  }
  EXPECT_EQ(server[PAGES].last().value("city"), "3,4,222,413,");
  // A single step back has to leave the board. A second board opened by the repeated notification
  // would still be in the way here.
  back();
  see("车源管理");
  // Another user of the same trade starts with the whole country, so the stored area belongs to
  // one user and not to the device.
  logIn(demo::OTHER.as(demo::DEALER.trade));
  tap("急求急售");
  see("全国");
  EXPECT_FALSE(server[PAGES].last().values.contains("city"));
}

TEST_F(UrgentLists, AFailureIsSaidAndKeepsTheRows) {
  openBoard();
  const QStringList rows = listed();
  // A refusal is told in the site's own words. The other answers cannot be used, each for another
  // reason: no object, no data, a row without its fields, and no JSON at all.
  const std::pair<QByteArray, const char*> answers[] = {{R"({"respCode":-1,"errMsg":"系统维护中"})", "系统维护中"},
                                                        {"null", "服务器数据为空"},
                                                        {R"({"respCode":0})", "服务器数据类型错误"},
                                                        {R"({"respCode":0,"respData":[{"infoId":1}]})", "服务异常！"},
                                                        {"<html>", "服务异常！"}};
  for (const auto& [answer, words] : answers) {
    server[PAGES].next().say(answer);
    pull();
    EXPECT_EQ(told(), words);
  }
  server[PAGES].next().fail();
  pull();
  EXPECT_EQ(told(), "网络异常，请稍后重试");
  server[PAGES].silent();
  pull();
  // The wait has to be longer than the app's own time limit for a request that gets no answer.
  wait(45);
  EXPECT_EQ(told(), "网络不稳定，请稍后再试");
  EXPECT_EQ(listed(), rows);
  server[PAGES].mend();

  server[PAGES].next().say(R"({"respCode":0,"respData":[{"infoId":1,"pic_url":"","timeStamp":10},
                                                        {"infoId":2,"pic_url":"","timeStamp":9}]})");
  pull();
  // As texts, "9" is greater than "10", so row 2 goes to the top and row 1 to the end, with the
  // older rows between them.
  EXPECT_EQ(listed(), QStringList{"2"} + rows + QStringList{"1"}) << "by their time stamps, as texts";
  server[PAGES].next().say(R"({"respCode":0,"respData":[]})");
  tap("急售");
  see("目前还没有您所需的急售信息，您可以发布一条急求信息，让客户主动上门");
}

TEST_F(UrgentLists, APostLeadsToItsPhotosAndItsPoster) {
  board.notices.clear();
  // This poster has a phone number but no account, so the row offers a call and no chat.
  board.add({.name = "路人", .phone = "*21*139#", .content = "没有账号", .pictures = "/p1/big/a.jpg|.evil/b.jpg"});
  openBoard();
  EXPECT_FALSE(shows("Velmora沟通"));
  tap("电话联系");
  // Only the digits of "*21*139#" go into the link, which gives 21139. With the other signs, the
  // phone could take it for a dialling code.
  EXPECT_EQ(opened, QList<QUrl>{QUrl("tel:21139")});
  tap(a<CarPhoto>());
  const QString site = Settings::instance().pictureSite;
  // The second path has no leading slash. One must be put in, or the path would run on from the
  // host name and change it.
  EXPECT_EQ(get<CollectCarPhotoList>().photoUrls(), QStringList({site + "/p1/big/a.jpg", site + "/.evil/b.jpg"}));
  back();
  EXPECT_FALSE(shows(a<CollectCarPhotoList>()));

  post("急求一台七座车", SELLER);
  pull();
  tap("Velmora沟通");
  see("您好，我看了您的：急求一台七座车");
  EXPECT_EQ(screen(), "ChatView");
}

TEST_F(UrgentLists, HisOwnPostsAreRefreshedAndDeletedOnBothScreens) {
  board.notices.removeIf([](const Board::Notice& one) { return one.poster == demo::DEALER.uid && one.state != 4; });
  const QString expired =
      QString::number(std::ranges::find(board.notices, demo::DEALER.uid, &Board::Notice::poster)->id);
  post("还在显示");
  post("还在审核");
  // post() puts new posts at the front, so this is the last one written, "还在审核".
  board.notices.first().state = Board::UNDER_REVIEW;
  openBoard();
  const QString shown = listed().first();
  tap("管理急求");
  // Of his three posts, the one under review has no refresh button. The second such button
  // therefore belongs to the expired post, which is last.
  EXPECT_EQ(texts().count("刷新"), 2);
  EXPECT_TRUE(shows("审核中") && shows("已失效") && !shows("显示中"));

  server["/ershouche/jqjs/refresh"].next().refuse(-1, "今天已经刷新过了");
  tap(entry("刷新", "已失效"));
  EXPECT_EQ(told(), "今天已经刷新过了");
  tap(Target("刷新").nth(1));
  EXPECT_EQ(told(), "信息刷新成功");
  // A refresh brings the expired post back to the top of the list. That moves "还在显示" to the third
  // place, where the deletions below look for it.
  EXPECT_EQ(listed().first(), expired);

  server["/ershouche/jqjs/del"].next().fail();
  tap(Target("删除").nth(2));
  // A request without an answer may have been carried out, so the message tells him to look first
  // and does not call it a failure.
  EXPECT_EQ(told(), "删除还没有收到回复，请先查看结果，再决定是否重试");
  tap(Target("删除").nth(2));
  EXPECT_EQ(hint(), "信息删除成功");
  EXPECT_TRUE(shows("还在显示"));
  tap(Target("删除").nth(2));
  EXPECT_EQ(server["/ershouche/jqjs/del"].count(), 2) << "the row that lingers takes no taps";
  waitUntil([this] { return !shows("还在显示"); });
  back();
  EXPECT_EQ(listed().first(), expired);
  EXPECT_FALSE(listed().contains(shown));
  EXPECT_EQ(reported("car_jiqiu_update_success").size(), 1);
}

TEST_F(UrgentLists, WhoLooksAfterALostAnswerSeesThatHisPostIsDeleted) {
  post("已经卖了");
  openBoard();
  tap("管理急求");
  // The server carries out the deletion, but its answer cannot be read.
  server["/ershouche/jqjs/del"].next().garble();
  tap(Target("删除").nth(0));
  EXPECT_EQ(told(), "删除还没有收到回复，请先查看结果，再决定是否重试");
  pull();
  EXPECT_FALSE(shows("已经卖了"));
}

TEST_F(UrgentLists, AnOwnPostIsSharedWithItsFirstPhoto) {
  board.add({.kind = Board::SELL,
             .poster = demo::DEALER.uid,
             .name = "老周",
             .phone = "13900000000",
             .content = "急售一台",
             .pictures = "/p1/big/a.jpg|/p1/big/b.jpg"});
  openBoard();
  tap("急售");
  tap("管理急售");
  tap("分享");
  const ShareDataVo shared = *get<ShareCom>().data;
  EXPECT_EQ(shared.title + shared.dis, "我为大家推荐急售一台");
  // A post can have several pictures, joined by "|". The first one is shared, with the full
  // address of the picture site.
  EXPECT_EQ(shared.imageSource, Settings::instance().pictureSite + "/p1/big/a.jpg");
  EXPECT_EQ(reported("share_jishou_info").size(), 1);
}

TEST_F(UrgentLists, TheFormOpensOnlyWhileHeHasPostsLeft) {
  // Together with the posts he has from the start, these six reach the limit of ten, which counts
  // both kinds of posts.
  for (int i = 0; i < 6; ++i) post("又一条");
  openBoard();
  tap("急售");
  tap("管理急售");
  see("您还没有发布过急售信息，先发布一条吧");
  EXPECT_EQ(server[OWN_PAGES].values("type"), QStringList("678461"));
  tap("发布急售信息");
  EXPECT_EQ(told(), "您发布的信息已到达10条，不可继续发布");
  // One post fewer leaves room for one more, but the form must stay shut as long as the number
  // left cannot be read.
  board.notices.removeFirst();
  server[REMAIN].next().garble();
  tap("发布急售信息");
  EXPECT_EQ(told(), "网络请求异常，请重试");
  tap("发布急售信息");
  see("您还可以发布1条信息");
  see("添加照片");
}

}  // namespace
}  // namespace velmora
