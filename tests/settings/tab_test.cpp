/*
 * Goes through the rows of the settings tab as merchants of different trades, who see different
 * rows. Results are checked on the screen, in the user data in memory, in the database and in the
 * requests that reach the local server. Several tests log in again or restart, to tell what is
 * stored for a merchant from what merely lasts for the session. While a FullDisk object exists,
 * saving fails.
 */
#include "SettingsStory.h"
#include "contacts/ContactEvents.h"
#include "events/CompanyEvents.h"
#include "localserver/calls/Forgery.h"
#include "model/ZPUserInfo.h"
#include "platform/Invocation.h"
#include "runtime/TextField.h"
#include "settings/about/FeedbackModel.h"
#include "settings/parts/SettingRow.h"
#include "sql/SQLManager.h"
#include "test_support/FullDisk.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

class SettingsTab : public SettingsStory {
 protected:
  static UserInfo& user() { return *Framework::getInstance().bean<UserInfo>("userInfo"); }
  static SQLManager& database() { return *Framework::getInstance().bean<SQLManager>("sqlManager"); }
  Element& endOf(const char* row) { return *get<SettingRow>(row).end->childAt(0); }
  // A cast to a reference throws if the row ends in something else, so a wrong row fails the test
  // and does not count as off.
  bool isOn(const char* row) { return dynamic_cast<ToggleSwitch&>(endOf(row)).selected(); }
  // Looks at the trades of all the demo merchants, so comparing the result with a single trade
  // also proves that no other one is marked.
  QStringList marked() {
    QStringList trades;
    for (const Merchant& one : demo::MERCHANTS)
      if (endOf(one.trade).visible()) trades += one.trade;
    return trades;
  }
};

TEST_F(SettingsTab, LogsOutLetsAnotherMerchantInAndTheAppIsLeft) {
  server["user.get_userstate"].next().fail();  // the request that the app sends at login
  openSettings(demo::BROKER);
  see("我是房产经纪人");
  see("推荐设置");
  EXPECT_FALSE(shows("账号:"));
  tap("消息");
  tap("设置");
  // The failed request at login and its repetition make two. Returning to the tab adds none.
  EXPECT_EQ(server["user.get_userstate"].count(), 2) << "it is known";
  tap("退出登录");
  see("记住密码");

  openSettings(demo::RECRUITER);
  see("账号:浦江餐饮人事部");
  EXPECT_FALSE(shows("推荐设置"));
  tap("退出应用");
  EXPECT_EQ(alert(), "您确认要退出OrvaneVelmora吗？");
  tap("确定");
  EXPECT_TRUE(hasExited);
}

TEST_F(SettingsTab, LeadsARecruiterToHisCompanyOrToItsForm) {
  openSettings(demo::RECRUITER);
  const int& company = countOf(IMEvent::SHOW_RECRUIT_CLIENT_OPTION_VIEW);
  const int& form = countOf(ZPEvent::BATCH_SHOPINFO_VIEW_EVENT);
  tap("账号:");
  if (screen() != "MainInterface") back();
  // From here on the merchant counts as one without a company. The broadcast makes the row show
  // that, and the same row then leads to the form, while the count for the company's page stays at
  // 1.
  Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->createqy = 0;
  Framework::getInstance().broadcast(ZPBatchEvent::UPDATE_COMPANY_INFO);
  tap("您尚未填写公司资料");
  EXPECT_EQ(company, 1);
  EXPECT_EQ(form, 1);
  EXPECT_EQ(reported("click_company_setting_item_true").size(), 1);
}

TEST_F(SettingsTab, ShowsNoFileOfTheDeviceAsTheLogo) {
  // Puts the former link back at the end of the test, even if a check fails.
  const QScopedValueRollback<QString> forged(localserver::forgedLink, "/dev/ptmx");
  openSettings(demo::RECRUITER);
  see("账号:浦江餐饮人事部");
  EXPECT_EQ(Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->imageUrl(), ZPUserInfo::DEFAULT_LOGO);
}

TEST_F(SettingsTab, OffersInvitationsByTheLastConfigurationOnly) {
  const auto configuration = server["/mobile/static/invite/active.xml"];
  // Leaves the tab and returns by way of a push message. Showing the tab again makes it request
  // the configuration anew.
  const auto showAgain = [this] {
    tap("工作台");
    Invocation::tell({R"({"from":"mipush","messageType":"set"})"});
    see("退出登录");
  };
  openSettings(demo::OTHER);
  // The campaign is switched off, lacks its texts, or is not complete XML. Each round first shows
  // the row with a good configuration, so that its absence afterwards is due to the page.
  for (const char* page : {"<a><enable>0</enable><title/><gift/><day/></a>", "<a><enable>1</enable></a>", "<a"}) {
    showAgain();
    see("好友邀请");
    configuration.next().say(page);
    showAgain();
    EXPECT_FALSE(shows("好友邀请")) << page;
  }
  // The older request is answered last, and with a good configuration. Since the newer one has
  // failed by then, the row must stay hidden.
  configuration.next().hold();
  showAgain();
  configuration.next().fail();
  showAgain();
  configuration.release();
  EXPECT_FALSE(shows("好友邀请"));
}

TEST_F(SettingsTab, AnotherIdentityIsMarkedOnlyUntilHeDeclines) {
  openSettings(demo::SHOP);
  tap("身份选择");
  tap(demo::SHOP.trade);
  EXPECT_EQ(alert(), "");
  tap(demo::DEALER.trade);
  tap("取消");
  EXPECT_EQ(marked(), QStringList(demo::SHOP.trade));
  tap(demo::DEALER.trade);
  // Going back counts as declining, just like the tap on 取消 above.
  back();
  wait(0.4);
  EXPECT_EQ(marked(), QStringList(demo::SHOP.trade));
}

TEST_F(SettingsTab, AConfirmedIdentityLogsInByItselfWithItsTabs) {
  openSettings(demo::OTHER);
  EXPECT_FALSE(shows("收车"));
  tap("身份选择");
  tap(demo::DEALER.trade);
  EXPECT_EQ(alert(), "切换身份需要重新登录，是否需要切换身份？");
  tap("确定");
  see("收车");
  // The new identity must come from storage now, as a restart leaves nothing in memory.
  restart();
  see("收车");
}

TEST_F(SettingsTab, RemindersAreKeptForEachMerchant) {
  openSettings(demo::DEALER);
  tap("消息提醒");
  EXPECT_FALSE(shows("通话后查看简历"));
  for (const char* row : {"声音", "振动", "免打扰", "访客足迹提醒"}) tap(row);
  EXPECT_EQ(user().soundSwitch, -1);
  // The first part is the switch, where -1 means off, and the other two are the hours. Turning it
  // off keeps the hours.
  EXPECT_EQ(user().isnotdisturb, "-1|22:00|08:00");
  EXPECT_EQ(user().footprintTip, 1);

  const auto switches = [this](const Merchant& merchant) {
    openSettings(merchant);
    tap("消息提醒");
    return std::vector{isOn("声音"), isOn("振动"), isOn("免打扰"), isOn("访客足迹提醒")};
  };
  // Another merchant with the same trade has the same rows, so any difference comes from the
  // merchant. He must find the initial values, and the dealer, who logs in after him, his own
  // changes.
  EXPECT_THAT(switches(demo::OTHER.as(demo::DEALER.trade)), testing::ElementsAre(true, true, true, false));
  EXPECT_THAT(switches(demo::DEALER), testing::ElementsAre(false, false, false, true));

  openSettings(demo::RECRUITER);
  tap("消息提醒");
  EXPECT_FALSE(shows("访客足迹提醒"));
  // The switch starts on, so three taps turn it off, on and off. That makes two reports of turning
  // it off and a final value of 0.
  for (int taps = 0; taps < 3; ++taps) tap("通话后查看简历");
  EXPECT_EQ(Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->zpPhoneListenerSwitch, 0);
  EXPECT_EQ(reported("phonelistener_settingcancel_click_1").size(), 2);
}

TEST_F(SettingsTab, SaysWhatAFullDiskDoesNotKeep) {
  openSettings(demo::OTHER);
  tap("消息提醒");
  {
    const FullDisk full;
    for (const char* row : {"声音", "免打扰"}) {
      tap(row);
      EXPECT_EQ(hint(), "保存失败，该设置只在本次登录中有效") << row;
      wait(3);
    }
    back();
    tap("身份选择");
    tap(demo::DEALER.trade);
    tap("确定");
    EXPECT_EQ(hint(), "保存失败，请重试");
    wait(3);
    // The new identity could not be stored, so the change does not take place and the old mark
    // returns.
    EXPECT_EQ(marked(), QStringList(demo::OTHER.trade));
  }
  // This login happens between the two blocks, while the disk has room again.
  openSettings(demo::RECRUITER);
  tap("消息提醒");
  {
    const FullDisk full;
    tap("通话后查看简历");
    EXPECT_EQ(hint(), "保存失败，该设置只在本次登录中有效");
  }
  log.errors.clear();
}

TEST_F(SettingsTab, MendsQuietHoursThatLackAPart) {
  logIn(demo::OTHER);
  // Writes quiet hours without their end directly into the database. Opening the settings then
  // replaces the whole value, even the two parts that were there, both in the database and in
  // memory.
  ASSERT_TRUE(database().setnotdisturb_update("-1|22:00"));
  tap("设置");
  EXPECT_EQ(database().setnotdisturb_get().join('|'), "1|08:00|20:00");
  EXPECT_EQ(user().isnotdisturb, "1|08:00|20:00");
}

TEST_F(SettingsTab, ThanksForFeedbackOnlyOnceItHasArrived) {
  const auto board = server["/leavewordsubmit/"];
  // Exactly 15 characters, the shortest text allowed. One less is refused even with four spaces
  // around it, so the length is taken after trimming. The signs &, = and + have a meaning in form
  // data and must arrive unchanged.
  const QString comment = "希望 A&B=1+1 能批量刷";
  openSettings(demo::OTHER);
  tap("意见反馈");
  for (const auto& [text, complaint] : {std::pair<QString, QString>{" \n ", "请输入反馈信息"},
                                        {"  " + comment.chopped(1) + "  ", "请输入反馈信息(字数在15-380)"}}) {
    type(a<TextField>(), text);
    tap("提交");
    EXPECT_EQ(alert(), complaint);
    back();
  }
  EXPECT_EQ(board.count(), 0);

  // Nothing is expected to listen at this address, so the connection itself fails and the board
  // counts no request. The former address is put back below.
  const QString site = std::exchange(Settings::instance().feedbackSite, "http://127.0.0.1:1");
  type(a<TextField>(), comment);
  tap("提交");
  waitUntil([this] { return hint() == "提交失败，请稍后再试"; });
  Settings::instance().feedbackSite = site;
  wait(3);

  type(a<TextField>(), " " + comment + "\n");
  board.next().fail(404);
  tap("提交");
  EXPECT_EQ(hint(), "提交失败，请稍后再试");
  wait(3);
  board.next().hold();
  tap("提交");
  see("还没有收到回复", 20);
  wait(3);
  tap("提交");
  board.release();
  EXPECT_THAT(alert().toStdString(), testing::StartsWith("信息已提交"));
  // The refused, the unanswered and the accepted submission have all arrived, trimmed and with the
  // version added.
  EXPECT_EQ(board.values("txtContent"), QStringList(3, comment + " [版本号:3.0.0]"));
  tap("确定");
  see("退出登录");
}

TEST_F(SettingsTab, NoPartOfSentFeedbackComesBack) {
  openSettings(demo::OTHER);
  tap("意见反馈");
  const QString part = "希望可以直接搜索";
  type(a<TextField>(), part);
  // Waits until the unfinished text has been kept as a draft. Otherwise there would be nothing
  // that sending has to remove.
  waitUntil([&] { return FeedbackModel::COMMENT.kept() == part; }, 6);
  type(a<TextField>(), part + "以前发过的信息");
  tap("提交");
  tap("确定");
  tap("意见反馈");
  EXPECT_FALSE(shows(part));
}

TEST_F(SettingsTab, FeedbackThatAChatCoversIsSentOnceAndItsOutcomeTold) {
  openSettings(demo::OTHER);
  tap("意见反馈");
  type(a<TextField>(), "希望职位可以一次全部刷新，谢谢");
  // The first submission is to fail, but its answer is held until the merchant has come back from
  // the chat.
  server["/leavewordsubmit/"].next().fail(404);
  server["/leavewordsubmit/"].hold();
  tap("提交");
  const auto customer = std::make_shared<Friend>();
  customer->uid = demo::LIN;
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
  waitUntil([this] { return screen() == "ChatView"; });
  while (screen() == "ChatView") ASSERT_TRUE(back());
  // The first submission is still under way, so this tap must not send the feedback again.
  tap("提交");
  wait(1);
  EXPECT_EQ(server["/leavewordsubmit/"].count(), 1);
  server["/leavewordsubmit/"].release();
  waitUntil([this] { return hint() == "提交失败，请稍后再试"; });
  wait(3);
  tap("提交");
  // The request has to reach the server first, or release() would find nothing to let go.
  waitUntil([this] { return server["/leavewordsubmit/"].held() == 1; });
  server["/leavewordsubmit/"].release();
  EXPECT_THAT(alert().toStdString(), testing::StartsWith("信息已提交"));
}

}  // namespace
}  // namespace velmora
