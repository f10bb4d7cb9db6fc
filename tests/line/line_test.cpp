// A bad line is still a line: what he opens loads, however long that takes.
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

// What a tap asks before it leads elsewhere leads nowhere then, and what has a usual value shows that.
TEST_P(BadLine, AScreenWhoseLineBreaksLoadsOnceItIsBack) {
  open(
      [](auto& server) {
        server["*"].late(1000);
        callLater(500, [&server] { server.template get<localserver::IMServer>().breakLines(); });
      },
      {"新城国际", "modify.png", "简历搜索", "暂停中 > 暂停中"});
}

// What the first look at his tabs asks for fails, in whatever way: nothing of that is kept. Only a recruiter's welcome
// is asked for once.
TEST_P(BadLine, WhatFailsAfterALoginShowsAfterTheNext) {
  // Nor are the unread ones the same: a notice that comes after a newer one is not kept.
  static const QRegularExpression BY_CHANCE("\\d+(:\\d+|人|分钟?|秒|小时|天)|^\\d$");
  const auto textsAfter = [](const std::function<void(localserver::Route)>& spoil) {
    Driver merchant;  // nothing is stored
    const quint64 uid = GetParam().merchant.uid;
    merchant.server.get<localserver::ChatServer>().customers.say(demo::LIN, uid, "在吗？");
    merchant.server.get<localserver::ChatServer>().friends.ask(demo::GAO_XIANG, uid, "您好");
    merchant.server.get<localserver::SiteNotices>().send(uid);
    merchant.server.get<localserver::Leads>().welcome(uid);
    merchant.stage().setSize(720, 2600);  // all rows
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
    ViewNavigator::instance().popToFirstView(MotionType::NONE);  // a new recruiter is offered kinds of shop
    look();
    merchant.server["*"].mend();
    merchant.logIn(GetParam().merchant);
    merchant.wait(3);  // the server gives its messages five a second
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
