// A merchant's day, by what he sees and taps.
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"
#include "model/Config.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"

namespace velmora {
namespace {

using testing::HasSubstr;

constexpr quint64 LI = demo::LIN;

class Day : public Story {
 protected:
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

  restart();
  tap("消息");
  see("还在，周六可以看房");

  logIn(demo::DEALER);
  tap("消息");
  EXPECT_FALSE(shows("还在，周六可以看房"));
}

TEST_F(Day, TheFormWaitsForALateServerAndThenTellsItsRefusal) {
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
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  customers.say(LI, demo::BROKER.uid, "在吗？");
  wait(2);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  tapNotification("");
  see("在吗？");
}

TEST_F(Day, TheTeamIsAskedForNewsOfTheTradeThatWasChosen) {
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

}  // namespace
}  // namespace velmora
