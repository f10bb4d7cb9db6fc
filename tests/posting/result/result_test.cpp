/*
 * Plays what a user can do on the screen that follows publishing: push the post for some days,
 * cancel the push, or share it. Each test logs in and calls publish(), which raises the screen by
 * broadcast without sending a post through the form. Answers are then refused, held or released,
 * and the switch, the hints and the reported events must agree with what the server finally said.
 */
#include "../PostingStory.h"
#include "forms/publication/PublishedPost.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// The default category 8 comes back as cid=8 in the reports that the tests compare.
class PostResult : public PostingStory {
 protected:
  // Opens the result screen as if this post had just been published.
  void publish(bool isVip, const QString& id = demo::TWO_ROOMS_TO_LET, int category = 8) {
    const PublishedPost post{id, "http://site/post/1", "富力城 两居室", "http://site/tiny/1.jpg", isVip};
    Framework::getInstance().broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW,
                                       std::make_shared<PublishedPost>(post), category);
    // The broadcast only asks for the screen; taps made before it stands could land on the one
    // before.
    waitUntil([this] { return screen() == "PostResultView"; });
    std::ignore = eye.takeFindings();
  }
  bool isPushed() { return get<ToggleSwitch>().selected(); }
};

TEST_F(PostResult, OnlyTheServersYesMovesTheSwitch) {
  logIn(demo::BROKER);
  publish(true);
  // The first push gets a code with a message, which is shown as it is; the second is refused and
  // gets the app's own words; the third is unscripted and succeeds. The hints in the loop follow
  // that order.
  server["/promote"].next().say(R"({"bizCode": "7", "msg": "可推送条数已用完"})");
  server["/promote"].after(1).next().refuse(-1, "");
  for (const QString said : {"可推送条数已用完", "设置失败，请稍后重试！", "优先推送成功！"}) {
    // Checked at the start of a round, so it judges the round before. The third push is judged by
    // the first check of the cancelling loop.
    EXPECT_FALSE(isPushed());
    tap("优先推送");
    tap("3天");
    EXPECT_EQ(hint(), said);
    wait(3);
  }
  EXPECT_EQ(server["/promote"].last().value("promotionDays"), "3");
  EXPECT_THAT(reported("post_push_vippost_over"), ElementsAre("cid=8&result=1", "cid=8&result=1", "cid=8&result=1"));

  server["/cancelpromote"].next().refuse(-1, "");
  for (const QString said : {"取消优先推送设置失败！", "取消优先推送设置成功！"}) {
    EXPECT_TRUE(isPushed());
    tap("优先推送");
    EXPECT_EQ(alert(), "确定要取消推送？信息将不在前台列表页展示");
    tap("确定");
    EXPECT_EQ(hint(), said);
    wait(3);
  }
  EXPECT_FALSE(isPushed());
  // The refused cancel is reported as -1 and the granted one as 1.
  EXPECT_THAT(reported("post_push_vippost_cancel"), ElementsAre("cid=8&result=-1", "cid=8&result=1"));
}

TEST_F(PostResult, APushIsCancelledHoweverLateTheAnswer) {
  logIn(demo::BROKER);
  publish(true, demo::SHARED_ROOM, 10);
  tap("优先推送");
  tap("1天");
  EXPECT_EQ(hint(), "优先推送成功！");
  EXPECT_TRUE(isPushed());
  wait(3);
  server["/cancelpromote"].hold();
  tap("优先推送");
  tap("确定");
  // Running out of patience settles nothing: the answer released afterwards must still turn the
  // switch off.
  see("取消推送还没有收到回复，请先查看结果，再决定是否重试", 16);
  server["/cancelpromote"].release();
  see("取消优先推送设置成功！");
  EXPECT_FALSE(isPushed());
}

TEST_F(PostResult, ALatePushShowsThoughHeHasTouchedTheScreen) {
  logIn(demo::BROKER);
  publish(true);
  server["/promote"].hold();
  tap("优先推送");
  tap("1天");
  see("推送还没有收到回复，请先查看结果，再决定是否重试", 32);
  // A small drag after the warning counts as using the screen, and the late yes must move the
  // switch regardless.
  drag("分享给客户", {0, -0.1});
  server["/promote"].release();
  see("优先推送成功！");
  EXPECT_TRUE(isPushed());
}

TEST_F(PostResult, APushIsReportedThoughHeHasLeft) {
  logIn(demo::BROKER);
  publish(true);
  server["/promote"].hold();
  tap("优先推送");
  tap("1天");
  back();
  server["/promote"].release();
  // Away from the result screen the message carries the title given in publish(); on it, the bare
  // hint is enough.
  see("“富力城 两居室”优先推送成功！");
  EXPECT_THAT(reported("post_push_vippost_over"), ElementsAre("cid=8&result=1"));
}

TEST_F(PostResult, EverybodyCanShare) {
  logIn(demo::OTHER);
  publish(false);
  EXPECT_FALSE(shows("优先推送"));
  tap("分享给客户");
  tap("短信");
  const ShareDataVo& shared = witness().shared;
  // One comparison covers four fields. Title, address and picture are those publish() put into the
  // post.
  EXPECT_EQ(QStringList({shared.title, shared.dis, shared.titleLink, shared.imageSource}).join(' '),
            "我为大家推荐 富力城 两居室 http://site/post/1 http://site/tiny/1.jpg");
  EXPECT_FALSE(shows("分享到"));
  EXPECT_THAT(reported("post_push_share_over"), ElementsAre("cid=8&type=shortMessage"));
}

}  // namespace
}  // namespace velmora
