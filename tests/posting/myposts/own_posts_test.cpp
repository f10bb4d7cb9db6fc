/*
 * Plays a user working through the list of his own posts, against a server whose next answers each
 * test scripts, holds back or lets fail. A test logs in, opens the list by icon or by broadcast,
 * and taps a row's buttons. It then compares what the screen says with the requests the server
 * counted and the events reported. Scripts must be set before the tap that sends the request,
 * since next() covers only the coming answer.
 */
#include "../PostingStory.h"
#include "events/OwnPostsEvents.h"
#include "localserver/posts/Elsewhere.h"
#include "model/Settings.h"
#include "model/VipBrokerData.h"
#include "ui/widgets/ListButtons.h"
#include "vip/Vip.pb.h"

namespace velmora {
namespace {

using testing::ElementsAre;

constexpr char POST_LIST[] = "vip.get_postlist", REFRESHES[] = "/external/velmorarefresh/",
               DELETIONS[] = "/myapi/infodeletep/", UNANSWERED[] = "刷新还没有收到回复，请先查看结果，再决定是否重试";

class MyPosts : public PostingStory {
 protected:
  // Ends only once the desk's row is on screen, so a test can tap rows straight away.
  void openAsDealer() {
    logIn(demo::OTHER);
    tap(icon("desk/post.png"));
    see("实木书桌");
  }
  // Agrees to one question without reading it. A test that cares about the wording taps the button
  // itself and reads alert() first.
  void confirm(const Target& action) {
    tap(action);
    tap("确定");
  }
};

TEST_F(MyPosts, AMembersPagesAllHaveHisFilterAndHisPostsAreLeftAlone) {
  logIn(demo::BROKER);
  const auto channel = std::make_shared<VipBrokerData>();
  channel->vid = "12";
  channel->title = "二手房";
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_LIST_VIEW, channel);
  tap(Target("刷新").nth(0));
  EXPECT_EQ(hint(), "暂不支持对VIP信息的刷新");
  // A monthly rent among the rows would give away a page fetched without the channel's filter, so
  // the whole list is scrolled through before looking.
  EXPECT_TRUE(scrollToEnd().filter("元/月").isEmpty());
  EXPECT_EQ(server[POST_LIST].values("pagenum"), QStringList({"1", "2", "3"}));
  EXPECT_EQ(server[REFRESHES].count(), 0);
}

TEST_F(MyPosts, ARefreshIsAskedAboutFirstAndSaysHowItWent) {
  openAsDealer();
  tap(a<ListRefreshButton>());
  EXPECT_EQ(alert(), "确定刷新？\n（提示：免费刷新次数用完或浏览量在500以上的信息，将进行扣费）");
  tap("取消");
  EXPECT_EQ(server[REFRESHES].count(), 0);
  EXPECT_FALSE(shows("查看")) << "the tap was the button's, not the row's";

  // Each pair is the server's answer and the hint it must lead to; nullptr leaves the server to
  // its usual answer. The order matters: the unreadable page must come right before nullptr,
  // because the last round expects the extra question that an unanswered refresh leaves behind.
  const std::pair<const char*, const char*> answers[] = {{R"({"result": "fail", "reason": "余额不足"})", "余额不足"},
                                                         {R"({"result": "fail"})", "刷新信息失败"},
                                                         {"<html>", UNANSWERED},
                                                         {nullptr, "刷新信息成功"}};
  for (const auto& [page, said] : answers) {
    if (page) server[REFRESHES].next().say(page);
    confirm(a<ListRefreshButton>());
    // confirm() has agreed to the ordinary question by now, so this is a second one, and the
    // refresh needs another 确定.
    if (!page) {
      EXPECT_TRUE(alert().endsWith("的刷新没有收到回复，可能已经成功。确定仍要刷新吗？"));
      tap("确定");
    }
    EXPECT_EQ(hint(), said);
  }
  const QString date = today().toString("MM-dd");
  // Takes the first text that ends like 03-07 and keeps those five characters. With no such text
  // value(0) is empty, and the comparison fails instead of reading past the end.
  const auto dateOfFirst = [this] { return texts().filter(QRegularExpression("\\d\\d-\\d\\d$")).value(0).right(5); };
  EXPECT_EQ(dateOfFirst(), date) << "or he pays twice";
  EXPECT_THAT(reported("refresh_post_over"), ElementsAre("result=-1", "result=-1", "result=-1", "result=1"));
  // One report for each confirmed round: neither the cancelled question nor the second 确定 adds to
  // the four.
  EXPECT_EQ(reported("house_broker_refresh").size(), 4);
}

TEST_F(MyPosts, TheQuestionNamesThePriceForHisKindOfHouseUser) {
  logIn(demo::OTHER);
  // The kind travels as the last argument of the broadcast: 1 must be quoted 2.5元 and 2 must be
  // quoted 2元. Each question is cancelled before the next list is opened.
  for (const auto& [kind, price] : {std::pair(1, "将扣费2.5元）"), std::pair(2, "将扣费2元）")}) {
    Framework::getInstance().broadcast(IMEvent::SHOW_POST_LIST_VIEW, nullptr, std::nullopt, std::nullopt, std::nullopt,
                                       kind);
    tap(a<ListRefreshButton>());
    EXPECT_TRUE(alert().endsWith(price)) << alert().toStdString();
    tap("取消");
  }
}

TEST_F(MyPosts, ASlowRefreshIsPaidOnceAndToldWhereHeIs) {
  openAsDealer();
  server[REFRESHES].hold();
  confirm(a<ListRefreshButton>());
  see(UNANSWERED, 16);
  pull();
  // The first request is still held here, so this second yes, given after a reload, must not send
  // another; the count at the end stays 1.
  confirm(a<ListRefreshButton>());
  openChat();
  server[REFRESHES].release();
  // He is in the chat by now, so the message has to name the post.
  see("“十里河家具城 临街商铺转让 60m² 9000元/月”刷新信息成功");
  EXPECT_EQ(server[REFRESHES].count(), 1);
}

TEST_F(MyPosts, ARowGoesWhenTheSiteHasDeletedItsPost) {
  logIn(demo::OTHER);
  tap(icon("desk/post.png"));
  tap("厢式小货车");
  EXPECT_TRUE(shows("修改"));
  tap("实木书桌");
  EXPECT_FALSE(shows("修改"));
  server[DELETIONS].next().say(R"({"result": "fail", "reason": "信息审核中"})");
  confirm("删除");
  EXPECT_EQ(hint(), "信息审核中");
  EXPECT_TRUE(shows("实木书桌"));
  confirm("删除");
  EXPECT_EQ(hint(), "删除成功");
  EXPECT_FALSE(shows("实木书桌"));
  // The reload shows that the row is gone from the server's list too, not merely hidden on screen.
  pull();
  EXPECT_FALSE(shows("实木书桌"));
  scrollToEnd();
  EXPECT_EQ(server[POST_LIST].last().value("pagenum"), "4");
}

TEST_F(MyPosts, APostThatIsTakenLateMovesNoRowThatHeReads) {
  openAsDealer();
  scrollToEnd();
  // Taken at the end of the list, where an extra row further up would shift what he is reading.
  // Comparing all the texts catches that.
  const QStringList read = texts();
  server.get<localserver::Elsewhere>().copy(demo::OTHER.uid, demo::DESK);
  Framework::getInstance().broadcast(OwnPostsEvent::POSTS_CHANGED);
  wait(1);
  EXPECT_EQ(texts(), read);
}

TEST_F(MyPosts, SharingTakesTheThumbnailAndEndsTheMarkOfWhatIsNew) {
  openAsDealer();
  // Looks the button up anew at each call, because the selected row changes between the checks.
  const auto isMarked = [this] { return get<ListItemButton>("分享").key_isFristOperate.value(); };
  tap("实木书桌");
  EXPECT_TRUE(isMarked());
  server["/misc/getpostinfo"].next().fail();
  tap("分享");
  EXPECT_EQ(hint(), "网络不给力，请重试");
  tap("厢式小货车");
  // The failed share was on the desk's row, yet the mark is gone on the van's as well: one attempt
  // ends it for both.
  EXPECT_FALSE(isMarked());
  server["/misc/getpostinfo"].next().say(R"({"u": "/p1/big/n_1.jpg"})");
  tap("分享");
  tap("短信");
  // The answer's /p1/big/n_1.jpg must turn into /p1/tiny/n_1.jpg with the picture site put in
  // front.
  EXPECT_EQ(witness().shared.imageSource, Settings::instance().pictureSite + "/p1/tiny/n_1.jpg");
  EXPECT_TRUE(witness().shared.dis.contains("厢式小货车"));
}

TEST_F(MyPosts, WhatTheServerForbidsOrForgesDoesNothing) {
  proto::vip::CGetPostListResp list;
  auto& post = *list.add_post_list();
  post.set_postid(1);
  post.set_title("实木书桌");
  post.set_post_url("file:///etc/passwd");
  post.set_vip_post(1);
  post.set_delete_enable(1);
  // Partial serialization does not insist on required fields, so the post can carry just the few
  // set above.
  server[POST_LIST].next().say(QByteArray::fromStdString(list.SerializePartialAsString()));
  openAsDealer();
  tap("实木书桌");
  tap("删除");
  EXPECT_TRUE(popUp().isEmpty());
  tap("查看");
  EXPECT_TRUE(opened.isEmpty());

  wait(3);
  // The scripted answer is used up, so the reload brings the ordinary list. The same two taps now
  // open the web page, which shows that the post's data had stopped them before.
  pull();
  tap("实木书桌");
  tap("查看");
  EXPECT_THAT(opened, ElementsAre(QUrl(server.webAddress() + "/post/" + demo::DESK)));
  beginPost("二手车");
  EXPECT_EQ(screen(), "PostTypeListView");
}

}  // namespace
}  // namespace velmora
