// The merchant also uses another phone and the website. Changes that are made there must show here.
#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "house/desk/HouseDeskView.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "localserver/posts/Elsewhere.h"
#include "localserver/posts/Quotas.h"
#include "runtime/Stage.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

class ShownHere : public Story {
 protected:
  // Returns the server's own record, not a copy, so what a test writes here changes the server's
  // data at once. The merchant must be known to the server.
  localserver::Person& person(const Merchant& merchant) {
    return *server.get<localserver::People>().find(merchant.uid);
  }
  // Makes a change outside the app, for example on another device of the merchant, and breaks the connection. The app
  // learns of the change when it logs in again.
  void doThere(const std::function<void()>& action) {
    // The change comes first, so that the login after the break already finds it.
    action();
    server.get<localserver::IMServer>().breakLines();
    wait(10);
  }
};

TEST_F(ShownHere, AMembershipThatIsBoughtOrEndsShowsOnceHeIsFreeOnTheMainScreen) {
  auto& his = person(demo::BROKER).membership;
  const auto bought = his;
  // One category and one entry fewer than he has bought. The later swap of entries 0 and 1 needs
  // two that are left, so the demo broker must start with at least three.
  auto forRent = bought;
  forRent.mutable_vip_infos(0)->mutable_cate_infos()->RemoveLast();
  forRent.mutable_vip_infos()->RemoveLast();
  his.clear_vip_infos();
  logIn(demo::BROKER);
  tap("消息");
  tap("工作台");
  EXPECT_FALSE(shows("租房管理"));
  const QPointF title(stage().width() / 2, 60);
  // A finger on the screen counts as being busy: the new desk has to wait until touchUp().
  stage().touchDown(title);
  doThere([&] { his = forRent; });
  EXPECT_FALSE(shows("租房管理")) << "his finger is down";
  stage().touchUp(title);
  see("租房管理");
  see("抢房源");
  EXPECT_FALSE(shows("二手房管理"));
  doThere([&] { *his.mutable_vip_infos(0) = bought.vip_infos(0); });
  see("二手房管理");
  // The weak pointer expires if the desk is built anew. The same memberships in another order must
  // not cause that.
  const auto desk = get<HouseDeskView>().weak_from_this();
  doThere([&] { his.mutable_vip_infos()->SwapElements(0, 1); });
  EXPECT_FALSE(desk.expired()) << "he has the same ones";
  tap("租房管理");
  const QString listings = screen();
  doThere([&] { his.clear_vip_infos(); });
  EXPECT_EQ(screen(), listings);
  while (screen() != "MainInterface") back();
  waitUntil([this] { return !shows("租房管理"); });
  tap("消息");
  see("添加");
}

TEST_F(ShownHere, ARecruitersMembershipFollowsToo) {
  QJsonObject& his = person(demo::RECRUITER).recruiter;
  his["isvip"] = 0;
  logIn(demo::RECRUITER);
  followRoad(*this, "管理 > 职位管理 > 陆家嘴店 服务员");
  EXPECT_FALSE(shows("设置精品"));
  doThere([&] { his["isvip"] = 1; });
  EXPECT_EQ(screen(), "ZPJobListView") << "nothing closes while he works";
  // The list that is open may stay as it was; the new button is expected once the list is opened
  // again.
  back();
  followRoad(*this, "管理 > 职位管理 > 陆家嘴店 服务员");
  EXPECT_TRUE(shows("设置精品"));
}

TEST_F(ShownHere, HisFirstJobBringsHisTabsOnceHeIsDone) {
  const Merchant recruiter = demo::OTHER.as(demo::RECRUITER.trade);
  logIn(recruiter);
  EXPECT_FALSE(shows("管理"));
  tap("设置");
  tap("意见反馈");
  const QString form = screen();
  // Gives him the data of the demo recruiter while the feedback form is open. The form must stay
  // until he leaves it himself.
  doThere([&] { person(recruiter).recruiter = person(demo::RECRUITER).recruiter; });
  EXPECT_EQ(screen(), form);
  back();
  see("管理");
  see("意见反馈");
}

TEST_F(ShownHere, AMarkThatWasRemovedCanBeSetAgain) {
  logIn(demo::BROKER);
  const auto isMarked = [this] { return get<ToggleSwitch>(a<ToggleSwitch>().near("诚信房源")).selected(); };
  followRoad(*this, "租房管理 > 国贸建外SOHO 一居室 > 诚信房源 > 确定");
  EXPECT_TRUE(isMarked());
  back();
  // Takes the mark away at the server alone. The list is still open here, so the next road starts
  // at the listing.
  server.get<localserver::Posts>().standing({demo::STUDIO_TO_LET}).refreshes.clear();
  eye.allowOutsideChange(demo::BROKER.uid);
  followRoad(*this, "国贸建外SOHO 一居室");
  EXPECT_FALSE(isMarked());
  tap("诚信房源");
  tap("确定");
  EXPECT_TRUE(isMarked());
}

TEST_F(ShownHere, APromotionOfAListingThatIsGoneSaysWhy) {
  logIn(demo::BROKER);
  followRoad(*this, "租房管理 > 国贸建外SOHO 一居室 > 智能推广");
  album += photo();
  tap("添加照片");
  tap("从相册选择");
  wait(1);
  // Closed after the form is filled in, so that the refusal comes from the last tap.
  server.get<localserver::Elsewhere>().close(demo::BROKER.uid, quint64(demo::STUDIO_TO_LET));
  tap("马上推广");
  EXPECT_EQ(hint(), "信息不存在或已删除");
}

TEST_F(ShownHere, ALateFigureDoesNotUndoANewerOne) {
  const auto lookAgain = [this] {
    tap("设置");
    tap("工作台");
    wait(1);
  };
  for (const auto& [merchant, call] :
       {std::pair(demo::BROKER, "/refreshcount"), std::pair(demo::DEALER, "ershouche.get_post_count"),
        std::pair(demo::OTHER, "user.get_post_count")}) {
    logIn(merchant);
    wait(3);
    const QStringList former = texts();
    // The answer to the first look is held back, while mend() lets the second one through.
    // Released last, the old answer carries the former figures, which must not replace the newer
    // ones.
    server[call].hold();
    lookAgain();
    server[call].mend();
    // Changes the refresh quota and the number of posts together, so that the same steps serve the
    // three calls.
    ++server.get<localserver::Quotas>().refreshes;
    server.get<localserver::Elsewhere>().copy(merchant.uid, person(merchant).posts.last().id);
    lookAgain();
    const QStringList shown = texts();
    EXPECT_NE(shown, former) << call;
    server[call].release();
    wait(1);
    EXPECT_EQ(texts(), shown) << call;
  }
}

struct Entry {
  // A reference: give it a merchant that outlives the tests, not a temporary one.
  const Merchant& merchant;
  const char *list, *post, *entry, *told;
};

class GoneElsewhere : public ShownHere, public testing::WithParamInterface<Entry> {};

TEST_P(GoneElsewhere, WhatCannotBeOpenedAnyMoreSaysWhy) {
  const auto& [merchant, list, post, entry, told] = GetParam();
  logIn(merchant);
  followRoad(*this, list);
  followRoad(*this, post);
  server.get<localserver::Elsewhere>().closeAll(merchant.uid);
  tap(entry);
  // Either a hint or a text on the screen will do.
  EXPECT_TRUE(hint() == told || shows(told)) << describe().toStdString();
}

INSTANTIATE_TEST_SUITE_P(
    Each, GoneElsewhere,
    testing::Values(Entry{demo::DEALER, "车源管理", "2019年 两厢轿车", "修改", "获取帖子信息失败，请稍后再试"},
                    Entry{demo::BROKER, "租房管理", "国贸建外SOHO 一居室", "智能推广", "信息不存在或已删除"}));

TEST_F(ShownHere, AClickPromotionOfACarThatIsGoneFails) {
  logIn(demo::DEALER);
  followRoad(*this, "车源管理 > 2019年 两厢轿车 > 精准推广 > 添加城市 > 广州 > 我已阅读并同意");
  server.get<localserver::Elsewhere>().closeAll(demo::DEALER.uid);
  tap("确定推广");
  EXPECT_EQ(hint(), "精准操作失败");
}

TEST_F(ShownHere, WhoIsNoFriendAnyMoreIsNotCalledOffline) {
  auto& chat = server.get<localserver::ChatServer>();
  for (const bool isRead : {false, true}) {
    SCOPED_TRACE(isRead);
    // The round before has ended the friendship, so it is set up again.
    chat.friends.setFriend(demo::BROKER.uid, demo::LIN, {});
    logIn(demo::BROKER);
    chat.customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
    tap("消息");
    if (isRead) tap("在吗？");
    chat.friends.removeFriend(demo::BROKER.uid, demo::LIN);
    logIn(demo::BROKER);
    tap("消息");
    // While the message is unread, the list still shows the customer as online; if the chat was
    // opened before, it does not. In neither round may the chat say that the customer is offline.
    EXPECT_EQ(shows("小林找房(在线)"), !isRead);
    tap("在吗？");
    wait(1);
    EXPECT_FALSE(shows("对方离线，您的留言客户回到Orvane即可看到"));
  }
}

TEST_F(ShownHere, HowOneMerchantTalksIsNotHowTheNextOneDoes) {
  for (const Merchant& merchant : {demo::BROKER, demo::DEALER}) {
    logIn(merchant);
    server.get<localserver::ChatServer>().customers.say(demo::LIN, merchant.uid, "在吗？");
    tap("消息");
    tap("在吗？");
    // The merchant before has switched to voice and left it so; this one must still start without
    // it.
    EXPECT_FALSE(shows("按住说话")) << merchant;
    tap(icon("voice.png"));
    see("按住说话");
    back();
  }
}

}  // namespace
}  // namespace velmora
