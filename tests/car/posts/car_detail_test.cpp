/*
 * Exercises a car's detail page: pushing, refreshing, promoting, deleting, sharing and editing,
 * and how the lists follow. A test enters the list, opens a car by its title, acts on it and reads
 * the switch, hint or alert. Answers of the demo server are held, failed or replaced before the
 * tap that asks for them. Pushes, their cancellation and refreshes go through OPERATOR, so its
 * count shows whether the app sent something twice.
 */
#include "CarStory.h"
#include "car/CarPosts.h"
#include "car/posts/CarListEvent.h"
#include "localserver/line/IMServer.h"
#include "model/CarWorkbenchData.h"
#include "mvc/Framework.h"
#include "screens/share/ShareCom.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class CarDetail : public CarStory {
 protected:
  void open(const QString& id) {
    tap(title(id));
    see("车源详情");
  }
  // Lets the page settle first, as the switch may still be changing after a tap or an answer.
  bool isOn() {
    settle();
    return get<ToggleSwitch>().selected();
  }
  void tapRefresh() { tap(Target("刷新").near("刷新车源")); }
};

TEST_F(CarDetail, APushIsMadeAndEndedAndTheListsFollow) {
  enter();
  open(FIRST);
  // The switch goes on with the tap, before any days are chosen, so 取消 has to put it back.
  tap("优先推送");
  EXPECT_TRUE(isOn());
  tap("取消");
  EXPECT_FALSE(isOn());
  tap("优先推送");
  tap("3天");
  EXPECT_EQ(told(), "操作成功");
  EXPECT_TRUE(isOn());
  tapRefresh();
  EXPECT_EQ(told(), "正在进行优先推送的帖子不能进行刷新操作");
  tap("删除车源");
  EXPECT_EQ(told(), "正在进行优先推送的帖子不能进行删除操作");
  back();
  EXPECT_EQ(texts().count("推送中"), 2);
  // The list shows the new push without having been fetched again.
  EXPECT_EQ(server[LIST].with("pagesize", "20").count(), 1);

  tap("优先推送");
  open(FIRST);
  tap("优先推送");
  EXPECT_EQ(alert(), "确定要取消推送？信息将不在前台列表页展示");
  // Going back from the alert counts as a no, so the push goes on.
  back();
  EXPECT_TRUE(isOn());
  tap("优先推送");
  tap("确定");
  EXPECT_EQ(told(), "取消推送");
  EXPECT_FALSE(isOn());
  server["vip.get_cpc_entry"].next().fail();  // a car can be deleted even if its promotion cannot be read
  tap("删除车源");
  EXPECT_EQ(alert(), "确定要删除？");
  tap("取消");
  back();
  EXPECT_FALSE(shows(title(FIRST)));
  // Only the push (2) and its end (3) were sent. The refused refresh and deletion and the
  // cancelled dialogs sent nothing.
  EXPECT_THAT(server[OPERATOR].values("op_type"), ElementsAre("2", "3"));
  EXPECT_EQ(server[OPERATOR].values("push_days").first(), "3");
  EXPECT_NE(server[OPERATOR].last().value("cookie"), "");
}

TEST_F(CarDetail, APushThatFailsSaysSoAndPutsTheSwitchBack) {
  // A reason from the server is shown as it stands, and an empty one gives way to general words.
  // "null" says neither yes nor no, so the push may have succeeded. It comes last because such a
  // doubt affects the next try on the same car.
  const std::pair<std::function<void()>, QString> failures[] = {
      {[&] { server[OPERATOR].next().say(saying(R"({"code":1,"msg":"车源审核中"})")); }, "车源审核中"},
      {[&] { server[OPERATOR].next().say(saying(R"({"code":1,"msg":""})")); }, "信息推送失败"},
      {[&] { server[OPERATOR].next().say(saying("null")); }, "推送还没有收到回复，请先查看结果，再决定是否重试"}};
  enter();
  open(FIRST);
  for (const auto& [arrange, words] : failures) {
    arrange();
    tap("优先推送");
    tap("1天");
    EXPECT_EQ(told(), words);
    EXPECT_FALSE(isOn()) << words.toStdString();
  }
}

TEST_F(CarDetail, ACancellationThatIsAnsweredLateDoesNotUndoTheNextPush) {
  enter();
  open(FIRST);
  const auto push = [this] {
    tap("优先推送");
    tap("3天");
    EXPECT_EQ(told(), "操作成功");
  };
  push();
  // The answer to the cancellation stays out while the car is opened anew and pushed again. When
  // it arrives at last, it must not switch off the later push.
  server[OPERATOR].next().hold();
  tap("优先推送");
  tap("确定");
  back();
  pull();
  open(FIRST);
  push();
  server[OPERATOR].release();
  wait(1);
  EXPECT_TRUE(isOn());
}

TEST_F(CarDetail, WhatIsLateOrLostIsDoneOnceAndToldAsItEnded) {
  enter();
  const QString first = title(FIRST);
  server[OPERATOR].next().hold();
  // The first round lasts until the app stops waiting for the held answer. The second tries the
  // same car again and must not send another push. The switch is off after both, as no success is
  // known yet.
  for (int tries = 0; tries < 2; ++tries) {
    open(SECOND);
    tap("优先推送");
    tap("1天");
    if (tries == 0) see("推送还没有收到回复", 16);
    if (tries == 1) tap("取消");  // does not push again, as the first push may have succeeded
    readHints();
    EXPECT_FALSE(isOn());
    back();
  }
  server[OPERATOR].release();
  // The page has been left, so the hint quotes which car it means, and the quotation mark before
  // 操作成功 closes that quote.
  see("”操作成功");
  EXPECT_EQ(texts().count("推送中"), 2);
  EXPECT_EQ(server[OPERATOR].count(), 1);

  open(FIRST);
  tap("优先推送");
  tap("3天");
  see("操作成功");
  EXPECT_TRUE(isOn());
  readHints();
  tap("优先推送");
  tap("确定");
  EXPECT_EQ(told(), "取消推送");
  // One push of SECOND, then the push of FIRST and its cancellation.
  EXPECT_EQ(server[OPERATOR].count(), 3);

  // Nothing shows whether a car has been refreshed, so the app asks before the dealer pays again.
  server[OPERATOR].next().say(saying("null"));
  tapRefresh();
  tap("确定");
  EXPECT_EQ(told(), "刷新还没有收到回复，请先查看结果，再决定是否重试");
  // 取消 sends nothing and leaves the doubt in place, so the second round meets the same question.
  // The count is still 4 there: the three calls above and the unanswered refresh. Only 确定
  // refreshes again.
  for (const char* answer : {"取消", "确定"}) {
    tapRefresh();
    tap("确定");
    EXPECT_TRUE(alert().endsWith("的刷新没有收到回复，可能已经成功。确定仍要刷新吗？")) << alert().toStdString();
    EXPECT_EQ(server[OPERATOR].count(), 4);
    tap(answer);
  }
  EXPECT_EQ(told(), "刷新成功");

  server["/delete/"].next().hold();
  tap("删除车源");
  tap("确定");
  back();
  server["/delete/"].release();
  see("”删除成功！");
  readHints();
  // Waits for the list first, since a missing title proves nothing on a screen that is still
  // empty.
  see(title(SECOND));
  EXPECT_FALSE(shows(first));
}

TEST_F(CarDetail, LateNewsOfOtherPostsLeaveItAlone) {
  const QString paused = demo::SHOWROOM[9];
  enter();
  open(THIRD);
  server["/delete/"].hold();
  tap("删除车源");
  tap("确定");
  back();
  open(FIRST);
  server[OPERATOR].hold();
  tap("优先推送");
  tap("3天");
  back();
  open(SECOND);
  // Both answers arrive while SECOND is open. The deletion of THIRD must not close this page, and
  // the push of FIRST must not turn on its switch.
  server["/delete/"].release();
  server[OPERATOR].release();
  wait(1);
  EXPECT_FALSE(isOn());
  EXPECT_EQ(screen(), "CarDetailView");
  waitUntil([this] { return hint().isEmpty(); }, 10);  // the hints about both changes have passed
  back();

  // Holds three reads of the promotion while the dealer moves on to the promotion page, which must
  // stay in front when the answers come.
  server["vip.get_cpc_entry"].next(3).hold();
  tap("精准推广");
  open(paused);
  tap("精准推广");
  see("开启精准");
  server["vip.get_cpc_entry"].release();
  wait(1);
  EXPECT_EQ(screen(), "JingZhunStateView");
  // No more answers come, so 暂停中 has to rest on what the app has already learnt.
  server["vip.get_cpc_entry"].silent();
  back();
  EXPECT_TRUE(shows("暂停中"));
}

TEST_F(CarDetail, WhatCannotBeReadOfAPostSpeaksAgainstNothing) {
  enter();
  open(FIRST);
  // The failures add up: first the promotion is unknown, then the list as well. Neither may be
  // taken for a running promotion or push, so refreshing stays possible, and so does deleting
  // below.
  for (const char* unread : {"vip.get_cpc_entry", LIST}) {
    server[unread].fail();
    tapRefresh();
    see("本次刷新免费，确定要刷新吗？");
    tap("取消");
  }
  tap("删除车源");
  see("确定要删除？");
}

TEST_F(CarDetail, WithoutPushesLeftItSaysSo) {
  enter();
  // Uses up all 8 pushes after the list has been loaded, and the page must still notice.
  usePushes(8);
  open(FIRST);
  tap("优先推送");
  EXPECT_EQ(told(), "您的优先推送已用尽，请在电脑上操作");
  EXPECT_FALSE(isOn());
  back();
  // Ending a push makes one possible again, so the choice of days appears instead of the hint.
  open(PUSHED);
  tap("优先推送");
  tap("确定");
  EXPECT_EQ(told(), "取消推送");
  tap("优先推送");
  see("7天");
}

TEST_F(CarDetail, ADealerWithoutPaidPublishingIsNotWarned) {
  // A balance of -1024 yuan means that paid publishing is not open to the dealer.
  server["vip.get_account_balance"].say(QByteArray::fromHex("09 00 00 00 00 00 00 90 c0"));
  enter();
  open(FIRST);
  // Gives the balance time to arrive, as an empty hint would prove nothing before that.
  wait(1);
  EXPECT_EQ(hint(), "");
}

TEST_F(CarDetail, ARefreshIsFreeOnlyWhenTheServerSaysSo) {
  enter();
  open(FIRST);
  tapRefresh();
  EXPECT_EQ(alert(), "本次刷新免费，确定要刷新吗？");
  // The alert has promised a free refresh, but the count is read again on 确定. As that read fails,
  // the app asks for a new confirmation instead of refreshing at a possible cost.
  server["vip.get_free_refresh_count"].next().fail();
  tap("确定");
  EXPECT_EQ(told(), "本次刷新可能不再免费，请重新确认");
  tapRefresh();
  tap("确定");
  EXPECT_EQ(told(), "刷新成功");
  const std::pair<const char*, const char*> refusals[] = {{R"({"result":"fail"})", "刷新失败"},
                                                          {R"({"reason":"余额不足"})", "余额不足"}};
  for (const auto& [answer, words] : refusals) {
    // The read fails before the alert this time, so the alert names the price. A refusal without a
    // reason gives 刷新失败, otherwise the reason itself is shown.
    server["vip.get_free_refresh_count"].next().fail();
    server[OPERATOR].next().say(saying(answer));
    tapRefresh();
    EXPECT_EQ(alert(), "本次刷新需要扣除推广现金2.0元，是否确定刷新？");
    tap("确定");
    EXPECT_EQ(told(), words);
  }
  tap(icon("back.png"));
  EXPECT_EQ(server[LIST].with("pagesize", "20").count(), 3) << "once anew for what was refreshed, and for the way back";
  tap("刷新");
  see(title(FIRST));

  open(FIRST);
  server.get<localserver::IMServer>().gone();
  wait(1);
  tapRefresh();
  EXPECT_EQ(told(), "您已掉线，正在重新连接，请稍后再试");
}

TEST_F(CarDetail, APromotedPostIsNotRefreshedAndLeavesItsListWithThePromotion) {
  enter();
  tap("精准推广");
  open(PROMOTED);
  see("使用中");
  EXPECT_EQ(CarWorkbenchData::getInstance().money.value(), 22650);
  tapRefresh();
  EXPECT_EQ(told(), "词条信息正在进行精准推广，不能刷新。");
  // The server's data stays as it is, so the page and the list of promoted cars have to follow the
  // event alone.
  Framework::getInstance().broadcast(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, QString(PROMOTED),
                                     ClickPromotionStatus::NOT_USED);
  see("未使用");
  back();
  EXPECT_FALSE(shows(title(PROMOTED)));
}

TEST_F(CarDetail, ADeletedPostGoesAndARefusalStays) {
  enter();
  const QString first = title(FIRST);
  open(FIRST);
  // Only the first deletion is refused. The page must stay open with the car, so that the second
  // try can be made from it.
  server["/delete/"].next().say(R"([{"code":-1,"str":"审核中"}])");
  tap("删除车源");
  tap("确定");
  EXPECT_EQ(told(), "删除失败:审核中");
  EXPECT_EQ(screen(), "CarDetailView");
  tap("删除车源");
  tap("确定");
  EXPECT_EQ(told(), "删除成功");
  see(title(SECOND));
  EXPECT_FALSE(shows(first));
  EXPECT_FALSE(post(FIRST));
}

TEST_F(CarDetail, ItOpensThePageSharesAndTakesTheTitleOfItsOwnEdit) {
  const QString eighteen(18, u'车');
  // Broadcasts a new title together with the id of its car. A page has to compare the id, or it
  // would take over the title of another car.
  const auto retitle = [](const QString& id, const QString& title) {
    Framework::getInstance().broadcast(IMEvent::UPDATE_CAR_POST_VIEW, id, title);
  };
  enter();
  open(FIRST);
  retitle(SECOND, "别的车");  // the late answer to an edit of another car
  tap("2019年 两厢轿车 自动挡 4.2...");
  EXPECT_THAT(opened, ElementsAre(QUrl(server.webAddress() + "/post/" + FIRST)));

  see(icon("icon_new.png"));
  tap("分享车源");
  const ShareDataVo shared = *get<ShareCom>().data;
  EXPECT_EQ(shared.dis, title(FIRST));
  EXPECT_EQ(QUrl(shared.disLink), opened.first());
  EXPECT_TRUE(shared.imageSource.endsWith("/cards/tiny/car.jpg"));
  back();
  EXPECT_FALSE(shows(icon("icon_new.png")));

  tap("修改");
  EXPECT_EQ(server["/ershouche/getpostinfo"].last().value("infoid"), FIRST);
  // The new title has to reach the open page and, after the way back, the list. The shared picture
  // follows the post's new photo, with /cards/big/newer.jpg shared as /cards/tiny/newer.jpg.
  retitle(FIRST, eighteen);
  server["/misc/getpostinfo"].say(R"({"u":"/cards/big/newer.jpg"})");
  while (screen() != "CarDetailView") ASSERT_TRUE(back());
  EXPECT_TRUE(texts().contains(eighteen));
  tap("分享车源");
  EXPECT_TRUE(get<ShareCom>().data->imageSource.endsWith("/cards/tiny/newer.jpg"));
  back();
  back();
  see(eighteen);
}

}  // namespace
}  // namespace velmora
