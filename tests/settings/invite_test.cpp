/*
 * Plays the invitation campaign through the settings screens against a local server, from the side
 * of the merchant who invites and of the one who was invited. The fixture opens the campaign,
 * fills in its form and keeps the route that receives the phone numbers. With that route a test
 * decides beforehand how the next submission ends, holds answers back, and counts what has really
 * been sent.
 */
#include <QtGui/QClipboard>

#include "SettingsStory.h"
#include "contacts/ContactEvents.h"
#include "localserver/web/HttpServer.h"
#include "model/Friend.h"
#include "mvc/Framework.h"
#include "runtime/TextField.h"

namespace velmora {
namespace {

class Inviting : public SettingsStory {
 protected:
  void openCampaign(const Merchant& merchant) {
    openSettings(merchant);
    tap("好友邀请");
  }
  void submit(const QStringList& numbers) {
    // The numbers go into the fields by position. On the newcomer's form, the first is his
    // inviter's number and the second his own.
    for (int i = 0; i < numbers.size(); ++i) type(a<TextField>().nth(i), numbers[i]);
    tap("提交");
  }

  const localserver::Route numbers = server["/logreport/up"];
};

TEST_F(Inviting, KeepsTheOwnNumberOnlyOnceTheMakerHasIt) {
  openCampaign(demo::OTHER);
  tap("立即邀请");
  numbers.next().fail();
  submit({"13800001005"});
  EXPECT_EQ(hint(), "手机网络不稳定哦，请稍后再试。");
  see("13800001005");
  wait(5);
  auto& web = server.get<localserver::HttpServer>();
  // The port is noted before closing, so that the server can come back where the app expects it.
  // Until then a submission finds no server at all, unlike the failed answer above, but the hint
  // must be the same.
  const quint16 port = web.port();
  web.close();
  submit({"13800001005"});
  EXPECT_EQ(hint(), "手机网络不稳定哦，请稍后再试。");
  ASSERT_TRUE(web.listen(port));
  // No submission has been accepted yet, so the button leads to the form again. After the success
  // below, it leads straight to the ways of inviting.
  tap("返回");
  tap("立即邀请");

  // The late answer to one submission does not count for the next.
  numbers.next().hold();
  submit({"13800001005"});
  see("手机网络不稳定哦", 20);
  numbers.next().hold();
  // Spaces are accepted and removed: this arrives as 13800001005. Its answer is held too, so
  // release(0) lets through just the answer to the first submission, which must not close the
  // form.
  submit({"138 0000 1005"});
  numbers.release(0);
  wait(1);
  EXPECT_EQ(screen(), "InvitePhoneVew");
  numbers.release();
  EXPECT_EQ(numbers.values("tel").last(), "13800001005");

  tap("复制内容");
  see("邀请内容已复制！");
  EXPECT_EQ(QGuiApplication::clipboard()->text(),
            "给你推荐一个应用，叫“OrvaneVelmora”， "
            "是Orvane商家专属营销平台，手机上免费做生意，客户上门如此简单！现在下载安装，"
            "在里面输入我的手机号13800001005，我们都能领10元话费，下载地址：" +
                server.webAddress() + "/wx/hyyq.htm?from=fzyq");
  back();
  back();
  tap("立即邀请");
  tap("短信");
  EXPECT_TRUE(opened.value(0).query(QUrl::FullyDecoded).endsWith("from=dxyq"));
  for (const auto& [way, channel] : {std::pair("微信好友", "wxyq"), {"朋友圈", "pyqyq"}}) {
    tap(way);
    EXPECT_TRUE(QGuiApplication::clipboard()->text().contains(QString("from=") + channel)) << way;
  }
}

TEST_F(Inviting, WarnsWhenTheClipboardDoesNotKeepTheInvitation) {
  openCampaign(demo::OTHER);
  tap("立即邀请");
  submit({"13800001005"});
  QClipboard* const clipboard = QGuiApplication::clipboard();
  // As the context of the connection, this object ends it when the test is over.
  const QObject otherProgram;
  QObject::connect(clipboard, &QClipboard::dataChanged, &otherProgram, [clipboard] {
    // clear() changes the clipboard too and so calls this again. The check for text ends that
    // recursion.
    if (!clipboard->text().isEmpty()) clipboard->clear();
  });
  tap("复制内容");
  EXPECT_EQ(hint(), "复制失败，请选择其他邀请方式");
}

TEST_F(Inviting, RewardsBothOnceTheNewcomerNamesHisInviter) {
  openCampaign(demo::OTHER);
  tap("我的钱包");
  see("快去邀请小伙伴参加活动吧~");
  EXPECT_EQ(hint(), "");
  tap("邀请小伙伴，赚话费");
  submit({"13800001005"});
  see("当面邀请");

  openCampaign(demo::SHOP);
  tap("我是被邀请来的");
  const std::pair<QStringList, const char*> refused[] = {
      {{"", "13800001004"}, "请输入手机号"},
      {{"给我话费的那个好朋友张先生", "13800001004"}, "请输入手机号"},
      {{"1380000100", "13800001004"}, "您输入的手机号码有误"},
      {{"138-0000-1004", "13800001004"}, "您输入的手机号码有误"},
      {{"13800001004", "13800001004"}, "您输入的手机号码有误"}};
  for (const auto& [typed, complaint] : refused) {
    submit(typed);
    see(complaint);
  }
  // The one request is the inviter's own from above. The five refused entries were stopped before
  // sending.
  EXPECT_EQ(numbers.count(), 1);
  type(a<TextField>().nth(0), "13800001005");
  EXPECT_FALSE(shows("您输入的手机号码有误")) << "he has corrected it";
  tap("提交");
  see("话费将会在审核通过后7个工作日内");
  tap("我也要邀请小伙伴");
  tap("当面邀请");
  see("填写您的手机号13800001004");

  openCampaign(demo::OTHER);
  tap("我的钱包");
  see("您已获得10元话费");
  see("13800001004");
  EXPECT_FALSE(shows("快去邀请"));
}

TEST_F(Inviting, WhoInvitedHimIsSentOnceAndToldUnderAChat) {
  openCampaign(demo::SHOP);
  tap("我是被邀请来的");
  numbers.next().hold();
  submit({"13800001005", "13800001004"});
  const auto customer = std::make_shared<Friend>();
  customer->uid = QString::number(demo::LIN);
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
  waitUntil([this] { return screen() == "ChatView"; });
  // The answer comes long after the chat has covered the form, and its outcome must still be told.
  wait(16);
  numbers.release();
  see("“13800001005”提交成功");
  EXPECT_EQ(numbers.count(), 1);
}

TEST_F(Inviting, ListsTheRewardsAndSaysWhenSomeAreMissing) {
  server["statis.rechange_sum"].next().fail();
  openCampaign(demo::BROKER);
  see("--元");
  EXPECT_EQ(hint(), "");
  back();
  tap("好友邀请");
  tap("430元");
  see("刘建军邀请了您");
  EXPECT_EQ(scrollToEnd().filter(QRegularExpression("^1\\d{10}$")).size(), 42);
  back();
  server["statis.invite_data"].next().fail();
  tap("我的钱包");
  see("你邀请了以下小伙伴：");
  EXPECT_FALSE(shows("邀请了您"));
  EXPECT_EQ(hint(), "");
  back();
  server["statis.invite_data"].next().late(8000);
  tap("我的钱包");
  wait(20);
  see("刘建军邀请了您");
  // The list is already open when the late answer arrives. Its rows must join the heading that is
  // there, not bring a second one.
  EXPECT_EQ(texts().count("你邀请了以下小伙伴："), 1);
}

TEST_F(Inviting, ShowsMarkupInTheCampaignsTextsAsItIsWritten) {
  // Once parsed, the title is "<b>券%2". A text label could take the first part for markup, and a
  // later QString::arg() could take %2 for a placeholder.
  server["/mobile/static/invite/active.xml"].say(
      "<a><enable>1</enable><title>&lt;b&gt;券%2</title><gift>5元</gift><day>3</day></a>");
  openCampaign(demo::OTHER);
  tap("活动规则");
  see("双方各得5元<b>券%2，上不封顶");
  back();
  tap("我的钱包");
  see("您已获得0元<b>券%2");
}

}  // namespace
}  // namespace velmora
