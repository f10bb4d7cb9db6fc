// One fact reads the same wherever it is shown: on every screen that has a road.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/deeds/Road.h"
#include "localserver/car/CarStock.h"
#include "localserver/people/UserService.h"
#include "localserver/posts/Elsewhere.h"
#include "localserver/posts/Quotas.h"
#include "localserver/shop/Appointments.h"
#include "localserver/zp/ResumeSales.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/PullDropList.h"
#include "user/Profile.pb.h"

namespace velmora {
namespace {

class Follows : public testing::TestWithParam<Journey> {
 protected:
  void atEachScreen(const std::function<void()>& look) {
    merchant.goHome();
    look();
    for (const QString& road : GetParam().roads) {
      SCOPED_TRACE(road.toStdString());
      const QStringList taps = road.split(" > ");
      merchant.walk(taps);
      merchant.tapOn(taps.last());
      merchant.clear();
      look();
    }
  }

  Traveller merchant{GetParam()};
  localserver::World& server = merchant.server;
  const quint64 uid = GetParam().merchant.uid;
};

TEST_P(Follows, AListReadsAsAfterAPullOnceHeIsBackFromAnotherDevice) {
  auto& there = server.get<localserver::Elsewhere>();
  const localserver::Person& person = *server.get<localserver::People>().find(uid);
  const QList<localserver::Job>& jobs = server.get<localserver::Jobs>().of(person);
  atEachScreen([&] {
    const auto lists = Sight(merchant.stage()).reached(a<PullDropList>());
    if (lists.empty()) return;
    merchant.pull();  // which also orders what came at the same time
    merchant.wait(3);
    // He has opened one, and come back. What he has picked to send a pull lets go of.
    if (!merchant.texts().contains("发送")) static_cast<PullDropList&>(*lists[0].element).list->setSelectedIndex(0);
    merchant.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    if (!person.posts.empty()) there.refresh(uid, person.posts.last().id);
    if (!jobs.empty()) there.refresh(uid, jobs.last().id);
    if (uid == demo::SHOP.uid) server.get<localserver::Appointments>().book(uid);
    Clock::instance().stepByHand(Clock::instance().now() + 3'600'000);  // the device sleeps, and its ticks stand still
    merchant.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    merchant.wait(3);
    const QStringList shown = merchant.texts();
    merchant.pull();
    merchant.wait(3);  // until it has said so
    EXPECT_EQ(merchant.texts(), shown);
  });
}

// What is spent, given and counted there.
TEST_P(Follows, AFigureReadsAsWhenItsScreenIsOpenedAnewOnceHeIsBack) {
  localserver::Person& person = *server.get<localserver::People>().find(uid);
  const auto open = [&](const QString& road) {
    merchant.goHome();
    if (road.isEmpty()) return;
    const QStringList taps = road.split(" > ");
    merchant.walk(taps);
    merchant.tapOn(taps.last());
    merchant.clear();
  };
  const auto logInAnew = [&] {
    merchant.restart();
    merchant.startLogin(GetParam().merchant);
    merchant.wait(3);
  };
  const auto workThere = [&] {
    server.get<localserver::Elsewhere>().spend(uid, 0.5);
    auto& quotas = server.get<localserver::Quotas>();
    ++quotas.pushes, ++quotas.refreshes;
    ++server.get<localserver::ResumeSales>().pointsOf(person).given;
    ++server.get<localserver::CarStock>().freePosts(person);
    person.counts.set_recommend_count(person.counts.recommend_count() + 1);
    person.counts.set_remind_count(person.counts.remind_count() + 1);
    merchant.wait(60);
  };
  // But for the time, and for what is drawn by chance.
  const auto figures = [&] {
    passGreetings(merchant);
    return merchant.texts()
        .replaceInStrings(QRegularExpression("\\d\\d:\\d\\d|\\d+(分钟|小时)|附近\\d+人"), "#")
        .filter(QRegularExpression("\\d"));
  };
  logInAnew();
  for (const QString& road : QStringList{""} + GetParam().roads) {
    for (const bool leavesTheApp : {true, false}) {
      SCOPED_TRACE((road + (leavesTheApp ? ": back at the app" : ": back on the screen")).toStdString());
      open(road);
      merchant.wait(3);
      if (road.isEmpty() && !person.posts.empty())
        server.get<localserver::Elsewhere>().copy(uid, person.posts.last().id);
      if (leavesTheApp) {
        merchant.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
        workThere();
        merchant.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
      } else {
        const auto other = std::make_shared<View>();
        ViewNavigator::instance().pushView(other, MotionType::NONE);
        workThere();
        ViewNavigator::instance().removeView(*other, MotionType::NONE);
      }
      merchant.wait(3);
      const QStringList shown = figures();
      if (road.isEmpty()) logInAnew();
      open(road);
      merchant.wait(3);
      EXPECT_EQ(figures(), shown);
    }
  }
}

TEST_P(Follows, ACustomerWhoLeavesIsNowhereCalledOnline) {
  const auto isThere = [this] {
    static const QRegularExpression THERE("^小林找房 ?\\(在线\\)$");
    return !merchant.texts().filter(THERE).empty();
  };
  const auto setPresence = [this](const char* state) {
    server.get<localserver::UserService>().changeProfile(
        demo::LIN, {{proto::user::USER_FIELD_STATUS_NEW, state}, {proto::user::USER_FIELD_MOBILE_STATUS, state}});
    merchant.wait(1);
  };
  atEachScreen([&] {
    if (!isThere()) return;
    setPresence("0");
    EXPECT_FALSE(isThere());
    setPresence("1");
    EXPECT_TRUE(isThere());
  });
}

INSTANTIATE_TEST_SUITE_P(Everywhere, Follows, testing::ValuesIn(JOURNEYS),
                         [](const auto& one) { return std::to_string(one.index) + one.param.merchant.account; });

}  // namespace
}  // namespace velmora
