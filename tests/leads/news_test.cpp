/*
 * Logs a broker in on a simulated phone, lets the local server produce visits, recommendations,
 * notices and chat messages, and checks what the app shows or counts as unread. The tests trigger
 * an event on the server, wait for it to arrive, and then read the rows of the message tab, the
 * open chat or UnReadNews. Several of them restart the app or log in again, to see whether the
 * state outlasts the session.
 */
#include "LeadsStory.h"
#include "chat/hub/RecentMessageListData.h"
#include "chat/view/ChatView.h"
#include "desk/DeskScreen.h"
#include "localserver/chat/SiteNotices.h"
#include "model/Config.h"
#include "runtime/BusyIndicator.h"
#include "ui/badges/RecentListIconCom.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/NetStateTip.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::Gt;

// Tests what the message tab tells the broker about customers.
class News : public LeadsStory {
 protected:
  void SetUp() override { logIn(demo::BROKER); }
  void say(const QString& text) { server.get<localserver::ChatServer>().customers.say(LIN, BROKER, text); }

  // The numbers come in the order of the feeds below, on which the matchers in the tests rely. The
  // tab is opened first unless its system row is already visible.
  std::vector<int> counts() {
    if (!shows("系统消息")) tap("消息");
    std::vector<int> all;
    for (const char* feed : {"访客足迹", "智能推荐", "精选客户", "系统消息"})
      all.push_back(get<RecentListIconCom>(a<RecentListIconCom>().near(feed)).count());
    return all;
  }
  // Returns the texts of the open chat with their times.
  static std::vector<std::pair<QString, qint64>> lines() {
    std::vector<std::pair<QString, qint64>> all;
    const auto chat = ViewNavigator::instance().getViewByClass<ChatView>();
    for (const auto& message : chat->messageData->toVector()) all.emplace_back(message->text, message->time);
    return all;
  }
  void closeChat() {
    while (screen() == "ChatView") back();
    wait(1);
  }
};

TEST_F(News, WhatHeHasNotSeenIsStillNewAtTheNextLogin) {
  for (const quint64 customer : {CAO, LIN}) leads.visit(customer, BROKER, 0);
  leads.recommend(LIN, BROKER);
  for (const char* words : {"想租两居", "一居也行"}) leads.select(LIN, BROKER, words);
  server.get<localserver::SiteNotices>().send(BROKER);
  wait(1);
  const std::vector<int> before = counts();
  // Two visitors give 2 and one recommendation gives 1. The customer who was selected twice with
  // different words still counts as 1.
  ASSERT_THAT(before, ElementsAre(2, 1, 1, Gt(1)));

  restart();
  logIn(demo::BROKER);
  wait(1);
  EXPECT_EQ(get<DeskScreen>().fangKeCount(), 2);
  EXPECT_EQ(counts(), before);
  logIn(demo::OTHER);
  EXPECT_EQ(UnReadNews::getInstance().footPrintNewsNum, 0);
  logIn(demo::BROKER);
  EXPECT_EQ(counts(), before);

  for (const char* feed : {"智能推荐", "系统消息"}) {
    openFeed(feed);
    back();
  }
  logIn(demo::BROKER);
  // The two feeds that were opened drop to 0, while the two that were not keep their 2 and 1, even
  // after a further login.
  EXPECT_THAT(counts(), ElementsAre(2, 0, 1, 0));
}

TEST_F(News, NobodyWhoIsUnreadLeavesTheListOrTheCount) {
  for (const localserver::Person* const one : server.get<localserver::People>().all())
    if (!one->isMerchant()) server.get<localserver::ChatServer>().customers.say(one->uid, BROKER, "在吗？");
  settle();
  const auto unread = [] { return UnReadNews::getInstance().msgNewsNum.value(); };
  const int customers = unread();
  // With fewer customers than the limit on contacts, the test could not show that the limit spares
  // unread ones.
  ASSERT_GT(customers, Config::MAX_CONTACTS_COUNT);
  for (int login = 0; login < 2; ++login) {
    EXPECT_EQ(unread(), customers);
    EXPECT_EQ(Framework::getInstance().bean<UserInfo>("userInfo")->RecentContactsListData->count(), customers);
    restart();
    logIn(demo::BROKER);
    wait(1);
  }
  EXPECT_EQ(unread(), customers);
}

TEST_F(News, AVisitStandsUnderItsOwnTimeAndLeavesTheLastWordsAlone) {
  constexpr qint64 HOUR = 3'600'000;
  const qint64 now = Clock::instance().now();
  say("在吗？");
  wait(1);
  leads.visit(LIN, BROKER, 0, 2 * 3600);
  leads.visit(LIN, BROKER, 1, 3600);
  leads.visit(LIN, BROKER, 2, -2 * 3600);  // from a phone whose clock is two hours fast
  wait(1);
  tap("消息");
  tap("在吗？");
  if (shows(icon("quickAnswer.png"))) tap(icon("quickAnswer.png"));
  const auto shown = lines();
  // The list is sorted by time: the visits of two hours and one hour ago, the words, and last the
  // visit dated two hours ahead, which must stand at about the present time.
  ASSERT_EQ(shown.size(), 4u);
  EXPECT_NEAR(double(shown[0].second), double(now - 2 * HOUR), 60'000);
  EXPECT_NEAR(double(shown[1].second), double(now - HOUR), 60'000);
  EXPECT_EQ(shown[2].first, "在吗？");
  EXPECT_NEAR(double(shown[3].second), double(now), 60'000);
  closeChat();
  see("在吗？");

  restart();
  logIn(demo::BROKER);
  tap("消息");
  tap("在吗？");
  EXPECT_EQ(lines(), shown);
}

TEST_F(News, ACustomerHasOneName) {
  const QString name = "九龙花园王先生";  // the name that the broker has given this customer
  leads.visit(WANG, BROKER, 0);
  wait(1);
  see(name + " 看了您的信息");
  tap("消息");
  see(name + "访问了");
  tap("访客足迹");
  see(name + "(");
}

TEST_F(News, TheDeskLeadsToTheMessages) {
  tap("消息");
  tap("好友");
  // If the system row were visible here already, the last check would pass without the way over
  // the desk.
  ASSERT_FALSE(shows("系统消息"));
  tap("工作台");
  tap("聊天");
  see("系统消息");
}

TEST_F(News, SystemMessagesThatWereReadElsewhereAreNoNews) {
  logIn(demo::RECRUITER);
  server.get<localserver::SiteNotices>().send(demo::RECRUITER.uid);
  wait(1);
  if (shows("收下了")) tap("收下了");
  // A missing row gives -1, so that it fails both checks below instead of passing as 0.
  const auto count = [] {
    const auto row = RecentMessageListData::getInstance().recentMessageListArrC->find(
        [](const auto& one) { return one.type == RecentMessageType::RECENT_MESSAGE_SYSTEMMESSAGE; });
    return row ? row->newMessageCount : -1;
  };
  ASSERT_GT(count(), 1);
  tap("联系人");
  tap("系统消息");
  while (screen() != "MainInterface") back();
  EXPECT_EQ(count(), 0);
}

TEST_F(News, WhatWaitsForTheLineSaysSo) {
  say("在吗？");
  wait(1);
  tap("消息");
  tap("在吗？");
  const auto write = [this](const char* text) {
    ViewNavigator::instance().getViewByClass<ChatView>()->chatViewOperate->msgInputTxt->setText(text);
    tap("发送");
    wait(3);
  };
  write("在的");
  EXPECT_FALSE(shows(a<BusyIndicator>()));
  // From here on, sending gets no answer, so the message stays pending. The indicator must survive
  // closing the chat, but a single unanswered call must not count as a lost connection.
  server["msg.send"].silent();
  write("您想看哪套？");
  see(a<BusyIndicator>());
  closeChat();
  tap("您想看哪套？");
  see(a<BusyIndicator>());
  EXPECT_FALSE(shows(a<NetStateTip>()));

  goOffline();
  see(a<NetStateTip>());
  closeChat();
  see(a<NetStateTip>());
  // Once sending and both login calls work again, the app has 120 seconds to reconnect. It must
  // then deliver the waiting message without another tap on the send button.
  for (const char* call : {"msg.send", "user.login", "user.quick_connect"}) server[call].mend();
  waitUntil([this] { return !shows(a<NetStateTip>()); }, 120);
  tap("您想看哪套？");
  EXPECT_FALSE(shows(a<BusyIndicator>()));
}

}  // namespace
}  // namespace velmora
