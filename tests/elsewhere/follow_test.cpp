// Tests each screen in driver/Roads.h: coming back to the app must send no request, and a customer who goes offline
// must no longer be shown as online.
#include "driver/Roads.h"
#include "localserver/people/UserService.h"
#include "runtime/Stage.h"
#include "user/Profile.pb.h"

namespace velmora {
namespace {

class Follows : public testing::TestWithParam<Journey> {
 protected:
  // Runs `look` once at home and once at the end of each road of the journey. `look` must leave
  // the app and the server as it found them, since the next road goes on with the same merchant.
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

  // Must stay above `server`, which is a reference into it: members are initialised in this order.
  Traveller merchant{GetParam()};
  localserver::World& server = merchant.server;
};

TEST_P(Follows, ComingBackToTheAppAsksTheServerForNothing) {
  const std::vector<localserver::Call>& calls = server.calls.asked();
  atEachScreen([&] {
    merchant.wait(60);
    merchant.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    merchant.wait(60);
    // Counted after the second wait, so that what the screen sends by itself or on leaving the app
    // is not blamed on the return.
    const size_t before = calls.size();
    merchant.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    merchant.wait(5);
    QStringList asked;
    for (size_t i = before; i < calls.size(); ++i) asked += calls[i].name;
    EXPECT_EQ(asked, QStringList());
  });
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
    // Without this, the customer would stay offline, and isThere() would skip the remaining
    // screens unchecked.
    setPresence("1");
  });
}

// The index keeps the names unique where journeys share an account.
INSTANTIATE_TEST_SUITE_P(Everywhere, Follows, testing::ValuesIn(JOURNEYS),
                         [](const auto& one) { return std::to_string(one.index) + one.param.merchant.account; });

}  // namespace
}  // namespace velmora
