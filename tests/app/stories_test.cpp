// Tests that use the app as a merchant does during a day: they read texts and tap.
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"
#include "model/Config.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "ui/component/Button.h"
#include "ui/tabs/MyClientTab.h"

namespace velmora {
namespace {

using testing::HasSubstr;

constexpr quint64 LI = demo::LIN;

class Day : public Story {
 protected:
  // The base class and its server exist before this reference is bound, so a test can let a
  // customer write at once.
  localserver::Customers& customers = server.get<localserver::ChatServer>().customers;
};

TEST_F(Day, AnAnswerToACustomerIsStillThereAfterARestartButNotForTheNextMerchant) {
  logIn(demo::BROKER);
  customers.say(LI, demo::BROKER.uid, "两居室还在吗？");
  tap("消息");
  tap("两居室还在吗？");
  type(a<TextField>(), "还在，周六可以看房");
  tap("发送");
  EXPECT_THAT(server["msg.send"].last().value("msg_data").toStdString(), HasSubstr("还在，周六可以看房"));
  EXPECT_TRUE(back());
  EXPECT_EQ(screen(), "MainInterface");

  // The restart closes the chat, so the words seen afterwards cannot come from the screen in which
  // they were typed.
  restart();
  tap("消息");
  see("还在，周六可以看房");

  logIn(demo::DEALER);
  tap("消息");
  EXPECT_FALSE(shows("还在，周六可以看房"));
}

TEST_F(Day, TheFormWaitsForALateServerAndThenTellsItsRefusal) {
  // The answer must be held before the login starts. Otherwise it could arrive before the test has
  // seen the waiting text and the absence of an alert.
  server["user.login"].hold();
  startLogin({"fangchan", 0, demo::BROKER.trade, "wrong"});
  see("正在登录中…");
  EXPECT_EQ(alert(), "");
  server["user.login"].release();
  EXPECT_EQ(alert(), Config::PASSWORLD_ERROR_TEXT);
  back();
  tap("去注册");
  EXPECT_EQ(opened, QList{QUrl(server.webAddress() + "/reg/")});
}

TEST_F(Day, ANotificationLeadsToTheMessage) {
  logIn(demo::BROKER);
  // The app goes to the background before the customer writes, so that the message is announced by
  // a notification.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  customers.say(LI, demo::BROKER.uid, "在吗？");
  wait(2);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  tapNotification("");
  see("在吗？");
}

TEST_F(Day, TheTeamIsAskedForNewsOfTheTradeThatWasChosen) {
  // The first pair is spelled out because the type of the list is deduced from it; the braces
  // after it are converted to that type.
  for (const auto& [merchant, industry] : {std::pair(demo::BROKER, "0"), {demo::DEALER, "1"}, {demo::RECRUITER, "4"}}) {
    logIn(merchant);
    EXPECT_EQ(server["statis.velmora"].last().value("industry_id"), industry) << merchant;
  }
}

TEST_F(Day, TheMenuKeyLeavesTheApp) {
  logIn(demo::OTHER);
  stage().pressKey(KeyEvent::MENU);
  tap("退出");
  EXPECT_TRUE(hasExited);
}

class NarrowWindow : public Story {
 protected:
  // A label is whole if it is at most 1 narrower than its text wants: with a preferred width of
  // 80, 79 passes and 78 fails.
  bool isWhole(const Target& text) {
    const Label& label = get<Label>(text);
    return label.width() >= label.preferredWidth() - 1;
  }
};

TEST_F(NarrowWindow, ShowsWholeWhatTheRecruiterIsAfter) {
  // Converts to stage coordinates, because elements with different parents can be compared only
  // there.
  const auto area = [](const Element& part) { return QRectF(part.toStage({}), QSizeF(part.width(), part.height())); };
  logIn(demo::RECRUITER);
  tap("收下了");
  stage().setSize(480, 900);
  rest();
  EXPECT_TRUE(isWhole("招聘小助手"));

  tap("联系人");
  const QRectF choice = area(get<MyClientTab>());
  EXPECT_GT(choice.width(), 200);
  for (const char* const button : {"返回", "添加"})
    EXPECT_FALSE(choice.intersects(area(get<Button>(button)))) << button;
  back();

  tap("管理");
  tap("职位管理");
  EXPECT_TRUE(isWhole(Target("更新").nth(0)));
  back();
  scrollTo("简历搜索");
  tap("简历搜索");
  EXPECT_FALSE(area(get<Label>("赠送简历点数")).intersects(area(get<Label>("剩余推广金额"))));
  EXPECT_TRUE(isWhole("行政前台"));
  back();
  tap("简历管理");
  // The contact is opened in a wide window that then shrinks, so this checks that an open screen
  // adapts, not only one built narrow.
  stage().setSize(720, 1280);
  tap("陈小梅");
  see("打电话");
  stage().setSize(480, 900);
  rest();
  EXPECT_TRUE(isWhole("139"));
  EXPECT_TRUE(isWhole("发短信"));
  back();
  back();

  for (const char* const door : {"设置", "账号:", "公司福利"}) tap(door);
  EXPECT_TRUE(isWhole("五险一金"));
  back();
  back();
  for (const char* const door : {"消息", "推荐求职者"}) tap(door);
  EXPECT_TRUE(QRectF(0, 0, 480, 900).contains(area(get<Label>("勾选合适的人"))));
}

TEST_F(NarrowWindow, ShowsWholeWhatIsPaidAndWhomADealerCalls) {
  // Here the size is set before the login, so the screens are laid out for this width from the
  // start.
  stage().setSize(532, 900);
  logIn(demo::BROKER);
  scrollTo("常用工具");
  for (const char* const door : {"常用工具", "税费"}) tap(door);
  EXPECT_TRUE(isWhole("房屋单价"));
  back();
  tap("租房管理");
  tap(icon("guideList.png"));
  for (const char* const door : {"双井富力城 两居室", "未置顶", "使用优惠劵"}) tap(door);
  for (const char* const fact : {"YH", "2.5元"}) EXPECT_TRUE(isWhole(fact)) << fact;
  EXPECT_TRUE(isWhole(Target("-").nth(0))) << "until when it counts";

  logIn(demo::DEALER);
  tap(icon("collectCarTabIconNorm.png"));
  back();  // closes the guide
  tap("调过价");
  see("电话");
  EXPECT_TRUE(isWhole("138"));
}

}  // namespace
}  // namespace velmora
