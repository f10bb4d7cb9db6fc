// From the tap on the login button until the first message is stored, for a merchant with thousands of friends and a
// server that is 40 ms away. The server shares the app's thread, so its work counts too.
#include <benchmark/benchmark.h>

#include <QtCore/QTemporaryDir>

#include "app/velmora_for_android.h"
#include "events/IMEvent.h"
#include "imsocket/user/UserCodes.h"
#include "localserver/Demo.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "model/Settings.h"
#include "model/UnReadNews.h"
#include "mvc/Framework.h"
#include "shell/session/LoginManager.h"

namespace velmora {
namespace {

namespace demo = localserver::demo;

constexpr int FRIENDS = 5000, DELAY_MS = 40;
constexpr quint64 MERCHANT = demo::OTHER, CUSTOMER = demo::LIN, FIRST_FRIEND = 27000000000;

class Merchant {
 public:
  Merchant() {
    if (!world_.listen()) std::abort();
    auto& people = world_.get<localserver::UserService>().people;
    for (quint64 uid = FIRST_FRIEND; uid < FIRST_FRIEND + FRIENDS; ++uid) {
      localserver::Person person = *people.find(CUSTOMER);
      person.uid = uid;
      person.profile[QueryFields::USER_FIELD_NICK_NAME] += QString::number(uid % FRIENDS);
      people.add(person);
      chat_.friends.setFriend(MERCHANT, uid, {});
    }
    world_["*"].late(DELAY_MS);
    Settings& settings = Settings::instance();
    settings.dataFolder = folder_.path();
    settings.appServer = settings.webServer = settings.pictureServer = world_.webAddress();
    app_.start();
    Framework::getInstance().bean<SQLManager>("sqlManager")->initSQL();
  }

  // Until he has the message that waits for him.
  void logIn() {
    chat_.customers.say(CUSTOMER, MERCHANT, "在吗？");
    const auto data = std::make_shared<UserLoginPanelData>();
    data->account = "jiaju";
    data->password = "velmora123";
    data->industryId = BaseIdentityChooseType::OTHER;
    Framework::getInstance().bean<LoginManager>("loginManager")->startLogin(data);
    while (UnReadNews::getInstance().msgNewsNum == 0) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    if (Framework::getInstance().bean<UserInfo>("userInfo")->friendData.count() < FRIENDS) std::abort();
  }
  // Once the server has had its receipts.
  void logOut() {
    pause(3000);
    Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
    pause(500);
  }

 private:
  static void pause(int milliseconds) {
    QEventLoop loop;
    QTimer::singleShot(milliseconds, &loop, &QEventLoop::quit);
    loop.exec();
  }

  QTemporaryDir folder_;
  localserver::World world_;
  localserver::ChatServer& chat_ = world_.get<localserver::ChatServer>();
  velmora_for_android app_;
};

// The very first login has to store all of them.
void logIn(benchmark::State& state) {
  static Merchant& merchant = *new Merchant;
  for (auto _ : state) {
    merchant.logIn();
    state.PauseTiming();
    merchant.logOut();
    state.ResumeTiming();
  }
}

BENCHMARK(logIn)->Name("firstLogin")->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(logIn)->Name("laterLogin")->Iterations(3)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
  std::_Exit(0);  // the merchant is still there
}
