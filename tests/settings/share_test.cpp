/*
 * Checks what leaves the app when a merchant shares a post, and what he is told about the outcome.
 * ShareCom::offer() shows the targets and a tap chooses one; the result is then read from the last
 * opened link, the clipboard or the hint. The composed content is also tested without any screen,
 * and the reports of the networks' apps are imitated by dispatching events.
 */
#include <QtGui/QClipboard>

#include "SettingsStory.h"
#include "model/Config.h"
#include "platform/PlatformManager.h"
#include "screens/share/ShareCom.h"
#include "settings/share/ShareViewModel.h"

namespace velmora {
namespace {

class Sharing : public SettingsStory {
 protected:
  void SetUp() override { logIn(demo::BROKER); }
  // The message travels percent-encoded in the body of the opened link. If nothing was opened,
  // value(-1) gives an empty URL and the text is empty.
  QString lastSms() { return QUrlQuery(opened.value(opened.size() - 1)).queryItemValue("body", QUrl::FullyDecoded); }

  const ShareDataVo flat{.title = "T", .dis = "望京 两居", .disLink = "http://bj.example.com/zufang/1.shtml"};
};

TEST_F(Sharing, ANameKeepsItsNumbersApart) {
  // A space stays where it parts two digits, as in "7 2023", and goes elsewhere, as in "款 2.0L".
  // Two spaces between phone numbers become one.
  ShareCom::offer({.title = "T", .dis = "若川 海-7 2023款 2.0L 自动"});
  tap("短信");
  EXPECT_TRUE(lastSms().contains("若川海-7 2023款2.0L自动")) << lastSms().toStdString();
  ShareCom::offer({.title = "T", .dis = "电话  13800000001  13900000002"});
  wait(3);
  tap("短信");
  EXPECT_TRUE(lastSms().contains("电话13800000001 13900000002")) << lastSms().toStdString();
}

TEST_F(Sharing, SendsAShortLinkOrElseTheLongOneAndTakesOneTapAtATime) {
  ShareCom::offer(flat);
  tap("短信");
  // The second tap comes while the first is still being handled, and must not open another
  // message.
  tap("短信");
  ASSERT_EQ(opened.size(), 1);
  EXPECT_THAT(lastSms().toStdString(), testing::MatchesRegex("我为大家推荐：望京两居 http[^ ]+ 【Orvane】"));
  EXPECT_FALSE(lastSms().contains(flat.disLink));

  wait(3);
  // Without an answer the message still goes out, with the long link. The tap on another target in
  // the meantime must not disturb it.
  server["vip.get_short_url"].next().silent();
  tap("短信");
  wait(3);
  tap("朋友圈");
  waitUntil([this] { return opened.size() == 2; }, 3);
  EXPECT_TRUE(lastSms().contains(flat.disLink));

  wait(3);
  // This time an answer comes, but it holds the word "null" in place of a link. It must not end up
  // in the message.
  server["vip.get_short_url"].next().say("\x0a\x04null");
  tap("短信");
  waitUntil([this] { return opened.size() == 3; });
  EXPECT_TRUE(lastSms().contains(flat.disLink)) << lastSms().toStdString();
  // 短信 was tapped four times, but the ignored second tap is not reported.
  EXPECT_EQ(reported("share_shortMessage").size(), 3);
}

// The copied text describes the post, whichever network the merchant has tapped.
TEST_F(Sharing, CopiesThePostWithItsLinkWhereNoNetworkTakesIt) {
  ShareDataVo post = flat;
  post.title = "我为大家推荐";
  for (const char* target : {"朋友圈", "QQ空间", "QQ好友"}) {
    // Otherwise the text copied for the previous target could pass for this one's.
    QGuiApplication::clipboard()->clear();
    ShareCom::offer(post);
    tap(target);
    EXPECT_EQ(hint(), "此设备没有安装该应用，内容已复制，可粘贴后分享") << target;
    EXPECT_THAT(QGuiApplication::clipboard()->text().toStdString(),
                testing::MatchesRegex("我为大家推荐：望京两居 http[^ ]+ ?"))
        << target;
    wait(3);
  }
  ShareCom::offer(post);
  tap("其他");
  EXPECT_FALSE(popUp().isEmpty()) << "it leads nowhere";
  EXPECT_EQ(reported("share_other").size(), 0);
}

TEST(SharedContent, SuitsItsTarget) {
  const auto composed = [](const char* target, const char* link, bool isIOS = false) {
    const auto [to, made] = *ComposedShare::of({"T", {}, "P", "D d", link, target}, isIOS);
    // Joins the target's number and seven parts with bars, so an empty part shows as two bars in a
    // row. H stands for the app's own link, which titleUrl falls back to when a post for QQ
    // friends has no link.
    return QStringList({QString::number(to), made.title, made.text, made.titleUrl, made.imageUrl, made.site,
                        made.siteUrl, made.webPage ? "page" : ""})
        .join('|')
        .replace(Config::UPDATE_LINK(), "H");
  };
  EXPECT_EQ(composed("xinLangWeiBo", "L"), "0|OrvaneVelmora|我为大家推荐： Dd L .|H|P|Orvane商家专属营销平台|H|");
  EXPECT_EQ(composed("weiXinFriends", "L"), "1|T|我为大家推荐： Dd L |||||");
  EXPECT_EQ(composed("pengYouQuan", ""), "2|T|我为大家推荐：Dd  ||P|||");
  EXPECT_EQ(composed("qqFriends", ""), "3|T|Dd|H|P|||");
  EXPECT_EQ(composed("qqFriends", "L", true), "3|T|Dd|L|P|||page");
  EXPECT_EQ(composed("qqZone", "L", true), "4|T:Dd|Dd|L|P|OrvaneVelmora||");
  EXPECT_EQ(composed("tengXunWeiBo", "L"), "5|T|我为大家推荐： Dd L ||P|||");
}

TEST_F(Sharing, TellsWhatTheNetworksOwnAppDoesNot) {
  using Kit = IShareKit;
  // An empty `told` means that the app itself must stay quiet. The status alone does not decide:
  // -103 from Weibo counts as cancelled although it comes as a failure, and the same stack means a
  // missing app for WeChat but a plain failure for QQ. In the last row, the stack is not even a
  // list.
  const struct {
    Kit::Target target;
    ShareEvent::Status status;
    const char *error, *told;
  } reports[] = {
      {Kit::TENCENT_WEIBO, ShareEvent::SUCCESS, "", "分享成功"},
      {Kit::WECHAT_SESSION, ShareEvent::SUCCESS, "", ""},
      {Kit::QZONE, ShareEvent::CANCEL, "", "已取消分享"},
      {Kit::QQ, ShareEvent::CANCEL, "", ""},
      {Kit::WECHAT_TIMELINE, ShareEvent::FAIL, R"({"stack":[{"line":-1}]})", "未安装微信，请选择其他分享方式"},
      {Kit::WECHAT_SESSION, ShareEvent::FAIL, R"({"error":{"error_code":-22003}})", "未安装微信，请选择其他分享方式"},
      {Kit::SINA_WEIBO, ShareEvent::FAIL, R"({"error":{"error_code":-103}})", "已取消分享"},
      {Kit::QQ, ShareEvent::FAIL, R"({"stack":[{"line":-1}]})", "分享失败"},
      {Kit::WECHAT_SESSION, ShareEvent::FAIL, R"({"stack":7})", "分享失败"},
  };
  ShareCom::offer(flat);
  tap("短信");
  for (const auto& [target, status, error, told] : reports) {
    PlatformManager::instance().share().dispatchEvent(
        ShareEvent(ShareEvent::SHARE_STATUS, target, status, QJsonDocument::fromJson(error).object()));
    wait(0.5);
    EXPECT_EQ(hint(), told) << target << error;
    // Gives the hint time to go, since the next report may expect none.
    wait(3);
  }
}

}  // namespace
}  // namespace velmora
