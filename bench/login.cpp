// Measures a login, from the tap on the login button until the first message is stored. The merchant has thousands of
// friends, and the server answers after 40 ms. Also measures how long the window is blocked at most.
#include <benchmark/benchmark.h>

#include <time.h>
#include <unistd.h>

#include <QtCore/QSocketNotifier>
#include <QtCore/QTemporaryDir>

#include "TurnUntil.h"
#include "app/velmora_for_android.h"
#include "events/SessionEvents.h"
#include "imsocket/user/UserCodes.h"
#include "localserver/Demo.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "model/Settings.h"
#include "model/UnReadNews.h"
#include "mvc/Framework.h"
#include "shell/session/LoginManager.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

namespace demo = localserver::demo;

constexpr int FRIENDS = 5000, DELAY_MS = 40;
constexpr quint64 MERCHANT = demo::OTHER, CUSTOMER = demo::LIN, FIRST_FRIEND = 27000000000;

// The local server, in a process of its own.
class Server {
 public:
  Server(int from, int to) : wish_(from, QSocketNotifier::Read) {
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
    // Each byte from the pipe makes a customer send a message.
    QObject::connect(&wish_, &QSocketNotifier::activated, [this, from] {
      char byte;
      if (read(from, &byte, 1) != 1) std::_Exit(0);
      chat_.customers.say(CUSTOMER, MERCHANT, "在吗？");
    });
    const QByteArray address = world_.webAddress().toUtf8();
    if (write(to, address.constData(), size_t(address.size())) != address.size()) std::abort();
  }

 private:
  localserver::World world_;
  localserver::ChatServer& chat_ = world_.get<localserver::ChatServer>();
  QSocketNotifier wish_;
};

class Merchant {
 public:
  Merchant(const QString& server, int customer) : customer_(customer) {
    Settings& settings = Settings::instance();
    settings.dataFolder = folder_.path();
    settings.appServer = settings.webServer = settings.pictureServer = server;
    app_.start();
    Framework::getInstance().bean<SQLManager>("sqlManager")->initSQL();
  }

  // Logs in, and waits until the merchant has received the message that has waited on the server.
  void logIn() {
    if (write(customer_, "+", 1) != 1) std::abort();
    const auto data = std::make_shared<UserLoginPanelData>();
    data->account = "jiaju";
    data->password = "velmora123";
    data->industryId = BaseIdentityChooseType::OTHER;
    since_.start();
    Framework::getInstance().bean<LoginManager>("loginManager")->startLogin(data);
    ++written_;
    allowTimeFor("The login");
    while (UnReadNews::getInstance().msgNewsNum < written_) turn();
  }
  // Waits until all friends are in the merchant's list. Returns the time since the tap on the login button, in ms.
  double awaitFriends() {
    allowTimeFor("The list of his friends");
    while (Framework::getInstance().bean<UserInfo>("userInfo")->friendData.count() < FRIENDS) turn();
    allowTimeFor(nullptr);
    return double(since_.elapsed());
  }
  // Logs out, after three seconds in which the app can acknowledge the received messages. Returns how long the window
  // was blocked at most since the login began, in ms.
  double logOut() {
    pause(3000);
    const double longest = std::exchange(longest_, 0);
    if (userTable().number("SELECT count(*) FROM friend").value_or(0) < FRIENDS) std::abort();
    Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
    pause(500);
    longest_ = 0;
    return longest;
  }

 private:
  // Returns the processor time of this thread in ms. Other programs do not influence it.
  static double spent() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  }
  void turn() {
    const double before = spent();
    QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    longest_ = std::max(longest_, spent() - before);
  }
  void pause(int milliseconds) {
    bool isOver = false;
    QTimer::singleShot(milliseconds, [&] { isOver = true; });
    while (!isOver) turn();
  }

  const int customer_;
  int written_ = 0;  // messages sent to the merchant, who reads none of them
  QElapsedTimer since_;
  double longest_ = 0;
  QTemporaryDir folder_;
  velmora_for_android app_;
};
Merchant* merchant = nullptr;

// Measures a login. Only the very first one has to store all friends.
void logIn(benchmark::State& state) {
  for (auto _ : state) {
    merchant->logIn();
    state.PauseTiming();
    state.counters["friendsMs"] = merchant->awaitFriends();
    state.counters["longestTurnMs"] = std::max<double>(state.counters["longestTurnMs"], merchant->logOut());
    state.ResumeTiming();
  }
}

BENCHMARK(logIn)->Name("firstLogin")->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(logIn)->Name("laterLogin")->Iterations(3)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  int customer[2], address[2];
  if (pipe(customer) != 0 || pipe(address) != 0) return 1;
  // fork() copies locks, but not the threads that hold them. So fork before other threads exist.
  const bool isServer = fork() == 0;
  // Close the write end that this process does not use: else read() would not notice that the other process has ended.
  close(isServer ? customer[1] : address[1]);
  QApplication app(argc, argv);
  if (isServer) {
    const velmora::Server server(customer[0], address[1]);
    return QApplication::exec();
  }
  velmora::allowTimeFor("The start of the server");
  char name[100] = {};
  if (read(address[0], name, sizeof name - 1) <= 0) return std::puts("The server does not start"), 1;
  velmora::merchant = new velmora::Merchant(name, customer[1]);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
  std::_Exit(0);  // skips the destructors, since the app is still running
}
