// Tests that the screens in driver/Roads.h load on a bad connection, though slowly.
#include "driver/BadLineTraveller.h"
#include "driver/actions/Road.h"
#include "events/MainScreenEvents.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/chat/SiteNotices.h"
#include "localserver/leads/Leads.h"
#include "localserver/line/IMServer.h"
#include "runtime/Clock.h"
#include "runtime/Stage.h"
#include "shell/main/MainInterface.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

class BadLine : public testing::TestWithParam<Journey> {
 protected:
  void open(const std::function<void(localserver::World&)>& spoil, const QStringList& spared = {}) {
    BadLineTraveller merchant(GetParam());
    for (const QString& road : GetParam().roads) {
      if (std::ranges::any_of(spared, [&](const QString& end) { return road.endsWith(end); })) continue;
      const QStringList missing = merchant.missingTexts(road, [&] { spoil(merchant.server); });
      EXPECT_TRUE(missing.isEmpty()) << road.toStdString() << " lacks " << missing.join(" | ").left(200).toStdString();
    }
  }
};

TEST_P(BadLine, EveryScreenLoadsAtAnswersOfEightSeconds) {
  open([](auto& server) { server["*"].late(8000); });
}

// The connection breaks while a screen loads. When it is back, the screen must load its contents. The screens named
// below are left out: without the lost answer, they do not open, or show a default value.
TEST_P(BadLine, AScreenWhoseLineBreaksLoadsOnceItIsBack) {
  open(
      [](auto& server) {
        server["*"].late(1000);
        callLater(500, [&server] { server.template get<localserver::IMServer>().breakLines(); });
      },
      {"新城国际", "modify.png", "简历搜索", "暂停中 > 暂停中"});
}

// After the first login, all requests of the main screen fail. After the second login, the main screen must show
// everything all the same. Only a recruiter's welcome may be missing, since the app does not request it again after
// such a failure.
TEST_P(BadLine, WhatFailsAfterALoginShowsAfterTheNext) {
  // Leave out times, numbers of people, and texts of one digit. Such a digit is the number of unread messages, which
  // differs by chance: it depends on the order in which notices arrive.
  static const QRegularExpression BY_CHANCE("\\d+(:\\d+|人|分钟?|秒|小时|天)|^\\d$");
  const auto textsAfter = [](const std::function<void(localserver::Route)>& spoil) {
    Driver merchant;  // a new phone, on which nothing is stored
    const quint64 uid = GetParam().merchant.uid;
    merchant.server.get<localserver::ChatServer>().customers.say(demo::LIN, uid, "在吗？");
    merchant.server.get<localserver::ChatServer>().friends.ask(demo::GAO_XIANG, uid, "您好");
    merchant.server.get<localserver::SiteNotices>().send(uid);
    merchant.server.get<localserver::Leads>().welcome(uid);
    merchant.stage().setSize(720, 2600);  // high enough for all rows
    const auto look = [&] {
      QStringList texts;
      TarvikTabNavigator& tabs = *ViewNavigator::instance().getViewByClass<MainInterface>()->tabs;
      for (int tab = int(tabs.viewXML().count("<view ")); tab-- > 0;) {
        tabs.setIndex(tab);
        merchant.wait(1);
        dismissGuides(merchant);
        texts += merchant.texts();
      }
      Framework::getInstance().broadcast(IMEvent::SHOW_CONTACT_BOOST_TAB);
      merchant.wait(1);
      texts += merchant.texts();
      ViewNavigator::instance().popToFirstView(MotionType::NONE);
      return texts.replaceInStrings(BY_CHANCE, "");
    };
    bool hasBegun = false;
    const Subscription isIn = Framework::listen(IMEvent::SHOW_MAININTERFACE, [&] {
      if (!std::exchange(hasBegun, true)) spoil(merchant.server["*"]);
    });
    merchant.startLogin(GetParam().merchant);
    merchant.wait(3);
    ViewNavigator::instance().popToFirstView(MotionType::NONE);  // closes the choice of shops for new recruiters
    look();
    merchant.server["*"].mend();
    merchant.logIn(GetParam().merchant);
    merchant.wait(3);  // until the app has fetched the messages that wait on the server, five a second
    return look();
  };
  const QStringList good = textsAfter([](auto) {});
  for (const auto& spoil : std::vector<std::function<void(localserver::Route)>>{
           [](auto calls) { calls.fail(); }, [](auto calls) { calls.refuse(); }, [](auto calls) { calls.garble(); }}) {
    QStringList missing = good.filter(QRegularExpression("^(?!欢迎使用招聘版)"));
    for (const QString& text : textsAfter(spoil)) missing.removeOne(text);
    EXPECT_TRUE(missing.isEmpty()) << missing.join(" | ").toStdString();
  }
}

INSTANTIATE_TEST_SUITE_P(Each, BadLine, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
