/*
 * Checks that taps in quick succession, or on a place whose content has just changed, order
 * nothing by mistake and yet are not lost for good. The tests walk to a screen by its captions,
 * and many then take a fixed point from Sight. Touching this point again hits whatever is there by
 * then, so the point must be taken before the screen changes, and the pauses between the touches
 * are part of each case. The requests counted at the local server tell what was ordered; pop-ups,
 * hints and screen names tell what the merchant sees.
 */
#include "driver/Sight.h"
#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/leads/Leads.h"
#include "platform/DeviceLinks.h"
#include "runtime/TextField.h"

namespace velmora {
namespace {

TEST_F(Story, TheSecondTapOfADoubleOneUndoesNothingAndOpensNothing) {
  logIn(demo::OTHER);
  for (const char* const opener : {"发布", "常用工具"}) {
    tapTwice(opener);
    // If the second tap counted, it could close what the first has opened, and no pop-up would be
    // left.
    EXPECT_FALSE(popUp().isEmpty()) << opener;
    back();
  }

  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().friends.ask(demo::SU_TING, demo::BROKER.uid, "您好");
  tap("客户");
  tap("客户名片");
  tap("添加客户");
  type("手机或座机号码", "13800000001");
  tapTwice("保存");
  EXPECT_EQ(hint(), "添加成功！");
  see("更多");
  EXPECT_TRUE(popUp().isEmpty());

  tap("返回");
  tap("消息");
  tap("系统消息");
  // The first tap turns 编辑 into 完成. A second tap that counted would end the editing again, and 完成
  // would be gone.
  tapTwice("编辑");
  see("完成");
  tapTwice("完成");
  see("编辑");

  tap("返回");
  tap("设置");
  tap("快捷回复");
  tap("编辑");
  tapTwice("完成");
  see("编辑");
}

TEST_F(Story, TheBackKeyLeavesTheListOfCarsAlsoWhileHePicksSome) {
  logIn(demo::DEALER);
  tap("车源管理");
  tap("批量推送");
  see("取消推送");
  // A single back key must lead out of the list, not just out of the picking.
  back();
  EXPECT_EQ(screen(), "MainInterface");
}

TEST_F(Story, WhoTapsOnInOnePlaceTakesOneAfterTheOtherAndAnswersNoQuestion) {
  // Touches one point six times within 3.45 seconds, at hurried and at calm intervals, without
  // looking at what is there.
  const auto tapOn = [this](const QPointF& at) {
    for (const double pause : {0.35, 0.5, 0.65, 0.8, 0.8, 0.35}) {
      touch(at);
      wait(pause);
    }
    rest();
  };
  const auto placeOf = [this](const Target& target) { return Sight(stage()).reached(target).front().middle(); };
  const Target deletePhoto = icon("delPhoto.png").nth(0);
  logIn(demo::DEALER);
  tap("急求急售");
  tap("急售");
  tap("发布急售");
  for (int i = 0; i < 4; ++i) {
    album = {photo(300 + i, 300)};
    tap(i == 0 ? Target("添加照片") : icon("gallery_add.png"));
    tap("从相册选择");
    // Waits until the new photo has its delete icon: with i = 0 for one icon, with i = 3 for four.
    // Only then is the next photo added.
    waitUntil([&] { return int(Sight(stage()).seen(icon("delPhoto.png")).size()) > i; });
  }
  tapTwice(deletePhoto);
  // Four photos less one: the second tap of the double one must not delete the photo that has
  // moved up.
  EXPECT_EQ(Sight(stage()).seen(icon("delPhoto.png")).size(), 3);
  // The six touches must delete the three remaining photos, although some of the touches may be
  // ignored.
  tapOn(placeOf(deletePhoto));
  EXPECT_FALSE(shows(deletePhoto));

  back();  // closes the panel for a new photo, which one of these taps has opened
  tap("返回");
  tap("返回");
  tap("车源管理");
  tap("精准推广");
  tap(Target("使用中").nth(0));
  tap("精准推广");
  tap("删除推广");
  // The first touch answers the question about the promotion. The others must not answer a
  // question that comes up in the same place.
  tapOn(placeOf("确定"));
  EXPECT_EQ(screen(), "CarDetailView") << "the car is still there";
  EXPECT_EQ(server["/delete/"].count(), 0);
}

TEST_F(Story, WhoTapsOnWhereHeHasOpenedARowOrdersNothingFromItsMenu) {
  // The height comes from the row, while the caller chooses x, so that the later touches can meet
  // a button of the menu that the first has opened.
  const auto tapOn = [this](const Target& row, double x) {
    const double y = Sight(stage()).reached(row).front().middle().y();
    for (int taps = 0; taps < 3; ++taps) {
      touch({x, y});
      wait(0.5);
    }
    rest();
  };
  logIn(demo::SHOP);
  followRoad(*this, "管理");
  tapOn("昨日浏览:5", 100);
  EXPECT_EQ(server["/external/velmorarefresh/"].count(), 0) << "it costs 2元";

  logIn(demo::RECRUITER);
  followRoad(*this, "管理 > 职位管理");
  tapOn("浏览731次", 500);
  EXPECT_EQ(server["hire.dooptimized"].count(), 0) << "it takes a premium place";
}

TEST_F(Story, WhoOpensOneRowAfterTheOtherChoosesFromItsMenuAsSoonAsHeSeesIt) {
  logIn(demo::SHOP);
  followRoad(*this, "管理");
  const double x = 144;  // in the column of the menu's button 删除
  for (const int row : {0, 1}) {
    // The height is measured anew in each round, because the menu of the first row may have moved
    // the second.
    const double y = Sight(stage()).reached(Target("昨日浏览").nth(row)).front().middle().y();
    touch({x, y - 20});
    wait(0.6);
  }
  touch(Sight(stage()).reached("删除").front().middle());
  EXPECT_EQ(alert(), "确认要删除");
}

TEST_F(Story, WhoRefreshesOneJobAfterTheOtherTapsItsWordsAwayAndIsHeard) {
  logIn(demo::RECRUITER);
  followRoad(*this, "管理 > 职位管理");
  const localserver::Route refreshes = server["hire.dooptimized"];
  // Holds only the answer for the first job, so that its success is reported while the menu of the
  // second job is open.
  refreshes.next().hold();
  tap("陆家嘴店 服务员");
  tap("刷新");
  tap("浦东八佰伴店 厨师长");
  const QPointF refresh = Sight(stage()).reached("刷新").front().middle();
  refreshes.release();
  see("刷新成功");
  wait(0.5);
  // The first touch takes the words away and the second refreshes the second job. With the request
  // that was held, this makes two.
  for (int taps = 0; taps < 2; ++taps) {
    touch(refresh);
    wait(0.7);
  }
  EXPECT_EQ(refreshes.count(), 2);
}

TEST_F(Story, WhoTapsARefusalAwaySavesWithTheNextTap) {
  logIn(demo::RECRUITER);
  followRoad(*this, "设置 > 账号: > 公司规模 > 50-99人");
  wait(1);
  const localserver::Route saves = server["hire.setcominfo"];
  saves.next().refuse(0, "今天不行");
  const QPointF save = Sight(stage()).reached("保存").front().middle();
  touch(save);
  waitUntil([this] { return hint() == "今天不行"; });
  // The refused request counts as one. Of these two touches, one removes the refusal and the other
  // saves again, hence two requests in the end.
  for (int taps = 0; taps < 2; ++taps) {
    wait(0.4);
    touch(save);
  }
  rest();
  EXPECT_EQ(saves.count(), 2);
}

TEST_F(Story, WhoTapsOnWhereHeHasChosenSomethingOrdersNothing) {
  // Each row names the road to a screen, the caption touched three times, the request that must
  // not follow, and the pause. In the first row, 12小时 is touched at 0, 0.9 and 1.8 seconds, and no
  // topcommit may reach the server.
  const struct {
    Merchant merchant;
    const char *road, *choice, *order;
    double pause;
  } choices[] = {
      {demo::BROKER, "租房管理 > 国贸建外SOHO 一居室 > 置顶 > 置顶时长", "12小时", "/business/top/topcommit", 0.9},
      {demo::BROKER, "租房管理 > 双井富力城 一居室 > 智能推广 > 推广城市", "取消", "/business/advt/commitadvt", 0.9},
      {demo::DEALER, "车源管理 > 2019年 两厢轿车 > 精准推广 > 我已阅读并同意 > 添加城市", "福州", "vip.submit_to_cpc",
       0.9},
      {demo::BROKER, "租房管理 > 国贸建外SOHO 一居室 > 优先推送 > 3天", "刷新", "/refresh", 0.9},
      {demo::RECRUITER, "管理 > 职位管理 > 发布 > 服务员 > 薪资水平", "8000-12000", "hire.batchpublishjob", 0.45},
      {demo::RECRUITER, "管理 > 职位管理", "南京东路店", "hire.close", 0.45},
      {demo::BROKER, "消息 > 访客足迹 > 小林找房", "货真价实", "msg.send", 0.45},
      {demo::BROKER, "抢房源", "赶紧抢>", "/house/recordconnecthouseowner", 0.45}};
  // Prepare three visits of a customer. Each has a button "快速应答" (quick answer) in the chat. The last of these
  // buttons then appears exactly where the merchant has tapped the quick reply "货真价实".
  for (const int post : {0, 1, 2})
    server.get<localserver::Leads>().visit(demo::LIN, demo::BROKER.uid, post, 3600 * post);
  for (const auto& [merchant, road, choice, order, pause] : choices) {
    SCOPED_TRACE(road);
    logIn(merchant);
    followRoad(*this, road);
    dismissGuides(*this);
    // The point is fixed before the first touch, since the choice may vanish with it. The last
    // match is taken if the caption appears more than once.
    const QPointF at = Sight(stage()).seen(choice).back().middle();
    for (int taps = 0; taps < 3; ++taps) {
      touch(at);
      wait(pause);
    }
    rest();
    EXPECT_EQ(server[order].count(), 0);
    EXPECT_EQ(popUp(), QStringList());
  }
}

// The app ignores a tap that hits something new too soon after the last tap. With 0.6 seconds between the taps, the
// merchant has seen what is new. So the second tap on it must work at the latest.
TEST_F(Story, WhoTapsOnInAHurryIsHeardAtHisSecondTryAtTheLatest) {
  const struct {
    Merchant merchant;
    const char *road, *choice, *done;
  } choices[] = {{demo::RECRUITER, "管理 > 职位管理 > 发布 > 服务员 > 薪资水平", "8000-12000", "发布成功"},
                 {demo::BROKER, "常用工具 > 房贷 > 请输入金额 = 100 > 贷款年限", "24年", "计算结果"}};
  for (const auto& [merchant, road, choice, done] : choices) {
    logIn(merchant);
    followRoad(*this, road);
    const QPointF at = Sight(stage()).reached(choice).front().middle();
    // The first touch makes the choice, the second may be ignored, and the third must work. The
    // loop stops as soon as the result shows, so that no touch hits the result itself.
    for (int taps = 0; taps < 3 && !shows(done); ++taps) {
      touch(at);
      wait(0.6);
    }
    EXPECT_TRUE(shows(done)) << road;
  }

  logIn(demo::RECRUITER);
  followRoad(*this, "管理 > 职位管理");
  for (const char* entry : {"修改", "关闭", "分享"}) {
    tap("南京东路店 迎宾");
    // The menu of one job only serves to find the place of the entry; the touches then go to that
    // place with another job opened.
    const QPointF at = Sight(stage()).reached(entry).front().middle() + QPointF(0, 30);
    tap("总部 采购专员");
    wait(2);
    for (int taps = 0; taps < 2; ++taps) {
      touch(at);
      wait(0.6);
    }
    rest();
    // Fails only if a pop-up is open while the list is still the screen. A pop-up on another
    // screen passes.
    EXPECT_FALSE(popUp().isEmpty() && screen() == "ZPJobListView") << entry;
    back();
  }
}

TEST_F(Story, WhoTapsOnWhereHeHasDeletedAPostDeletesNoOther) {
  logIn(demo::DEALER);
  followRoad(*this, "急求急售 > 管理急求");
  const QPointF at = Sight(stage()).reached("删除").front().middle();
  tap(Target("分享").nth(0));
  for (int taps = 0; taps < 3; ++taps) {
    touch(at);
    wait(0.45);
  }
  EXPECT_EQ(server["/ershouche/jqjs/del"].count(), 0) << "he has tapped beside the sheet";
  wait(1);
  // Nine touches would be enough to delete more than one post, but only one deletion may reach the
  // server.
  for (int taps = 0; taps < 9; ++taps) {
    touch(at);
    wait(0.6);
  }
  EXPECT_EQ(server["/ershouche/jqjs/del"].count(), 1);
}

TEST_F(Story, WhoTapsWordsAwayThatHaveStayedHitsNothingBelowThem) {
  logIn(demo::BROKER);
  tap("租房管理");
  tap(icon("guideList.png"));
  tap("国贸建外SOHO 两居室");
  server["/refresh"].silent();
  tap("刷新");
  const QString detail = screen();
  waitUntil([this] { return hint().contains("还没有收到回复"); }, 60);
  // The words have stayed for a while before the touches begin. The first touch must remove them,
  // and none may change the screen below.
  wait(5);
  for (const double pause : {0.35, 0.5, 0.65, 0.8}) {
    touch({stage().width() / 2, stage().height() / 2});
    wait(pause);
    EXPECT_EQ(hint(), "");
  }
  rest();
  EXPECT_EQ(screen(), detail);
}

TEST_F(Story, TheSecondTapOfADoubleOneLeavesHimTheFieldThatTheFirstHasOpened) {
  logIn(demo::DEALER);
  tap("车源管理");
  const QPointF search = Sight(stage()).reached("搜索").front().middle();
  for (const double pause : {0.03, 0.15, 0.25}) {
    touch(search);
    wait(pause);
    touch(search);
    rest();
    // The cast also yields null if nothing has the focus, so a field that the second tap has
    // closed fails here.
    EXPECT_TRUE(dynamic_cast<TextField*>(stage().focus())) << pause;
    back();
  }
}

TEST_F(Story, TheButtonsOfAHeaderReachToTheEdgeOfTheScreen) {
  logIn(demo::RECRUITER);
  tap("收下了");
  rest();
  // The height of this header button is used on the job list too. The touches land 1 inside the
  // left and the right edge, where a button with a margin would miss them.
  const double y = Sight(stage()).reached("联系人").at(0).middle().y();
  touch({1, y});
  see("最近联系人");
  tap("返回");
  tap("管理");
  tap("职位管理");
  rest();
  touch({stage().width() - 1, y});
  see("发布其他职位");
}

TEST_F(Story, ANumberThatHeHasToDialElsewhereStaysUntilHeHasNotedIt) {
  DeviceLinks::opener = [](const QUrl&) { return false; };
  logIn(demo::DEALER);
  tap("急求急售");
  tap(Target("电话联系").nth(0));
  // A whole minute passes, and the alert must still be there until the merchant closes it himself.
  wait(60);
  EXPECT_TRUE(alert().startsWith("此设备不能打电话，请拨打 1")) << alert().toStdString();
  tap("知道了");
  EXPECT_TRUE(popUp().isEmpty());
}

}  // namespace
}  // namespace velmora
