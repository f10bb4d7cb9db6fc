// Tests that the app reports unfinished changes even after the first login of a process. The object that reports them
// may be created too late to notice this login. Runs in a process of its own, since the object exists in later logins.
#include "Doer.h"
#include "localserver/line/IMServer.h"
#include "services/changes/ChangeTry.h"
#include "sql/SQLControl.h"

namespace velmora {
namespace {

struct Newcomer : Doer {
  void TestBody() override {}

  int timesTold(const char* words) { return int(heard.join('\n').count(words)); }
  // Confirms an appointment, and breaks the connection before the answer. An earlier run of the app has left another
  // confirmation without an answer. Returns how often the merchant has read each report, as one number:
  //   hundreds: the earlier confirmation may have succeeded
  //   tens: the new confirmation may have succeeded
  //   ones: the new confirmation has succeeded
  int read() {
    SQLControl::getInstance().initSQL_Private(QString::number(demo::SHOP.uid));
    ChangeTry{1, "确认", "擦玻璃", {"confirm/1"}, ChangeTry::SENT, Clock::instance().now()}.store();
    SQLControl::getInstance().closeSQL_Private();
    logIn(demo::SHOP);
    wait(READING);
    const int left = timesTold("可能已经成功");

    heard.clear();
    const auto confirm = server["/yellowpage/transimit/sellercomfirm"];
    confirm.next().hold();
    go("确认 # 0");
    for (const auto& session : server.get<localserver::IMServer>().sessions()) session->reset();
    wait(READING);
    confirm.release();
    wait(READING);
    return left * 100 + timesTold("可能已经成功") * 10 + timesTold("确认成功");
  }
};

TEST(TheFirstLogin, NamesWhatTheLastRunHasLeftOpenAndNothingThatIsUnderWay) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(std::_Exit(Newcomer().read()), testing::ExitedWithCode(101), "");
}

}  // namespace
}  // namespace velmora
