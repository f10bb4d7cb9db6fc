// What a merchant has of a bad line, where each answer takes two to nine seconds and one in twelve is lost; and of one
// that also breaks once a minute:
//
//   bench_line               every merchant, with 24 logins on each line
//   bench_line fangchan 3    one of them, with 3
//
// The seconds count from the tap on "登录" until he is at the main screen, and until the message that has waited for
// him stands in his list. A screen fails when it still lacks something after a minute. The clock is stepped, so other
// programs do not count, and the same line comes again each time.
#include <QtWidgets/QApplication>

#include "../tests/sandbox/TimeLimit.h"
#include "driver/BadLineTraveller.h"
#include "events/MainScreenEvents.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/line/IMServer.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/Clock.h"
#include "shell/login/LoginView.h"
#include "shell/session/MainScreen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

constexpr int LOGINS = 24, FIRST_BREAK_MS = 1500;            // before any answer
constexpr double A_MINUTE = 60, LONGEST = 1800, STEP = 0.5;  // seconds
constexpr char WORDS[] = "在吗？";

void spoil(localserver::World& server, int seed) {
  server.calls.seed = seed;
  server["*"].jumble(9000, 2000);
  server["*"].oneIn(12).silent();
}

struct Login {
  std::optional<double> in, read;  // after so many seconds
};

// The line breaks at this second of each minute, or never.
Login logIn(const Merchant& merchant, int seed, std::optional<double> breaksAt) {
  allowTimeFor("A login");
  Driver phone({.now = noon(), .keepsCalls = false});
  phone.server.get<localserver::ChatServer>().customers.say(demo::LIN, merchant.uid, WORDS);
  spoil(phone.server, seed);
  phone.startLogin(merchant);
  const auto user = Framework::getInstance().bean<UserInfo>("userInfo");
  Login login;
  for (double now = 0; now < LONGEST && !login.read; now += STEP) {
    if (breaksAt && std::fmod(now, A_MINUTE) == *breaksAt) phone.server.get<localserver::IMServer>().breakLines();
    phone.wait(STEP);
    ViewNavigator& screens = ViewNavigator::instance();
    if (!login.in && user->status == UserInfo::ONLINE && screens.getViewByClass<MainScreen>()) login.in = now;
    const auto form = screens.getViewByClass<LoginView>();
    if (!login.in && form && !form->loggingIn()) break;
    if (!login.in || form) continue;
    screens.popToFirstView();  // a new recruiter is asked for his shop
    Framework::getInstance().broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("message"));
    if (phone.shows("收下了")) phone.tap("收下了");  // the reward of a recruiter hides it
    if (phone.shows(WORDS)) login.read = now;
  }
  return login;
}

// How many got there, and the middle and the worst of their times.
QString describe(const std::vector<Login>& logins, std::optional<double> Login::*reached) {
  std::vector<double> times;
  for (const Login& login : logins)
    if (login.*reached) times.push_back(*(login.*reached));
  if (times.empty()) return "nobody";
  std::ranges::sort(times);
  return QString("%1: %2 / %3 s")
      .arg(times.size())
      .arg(times[times.size() / 2], 0, 'f', 0)
      .arg(times.back(), 0, 'f', 0);
}

void measure(const Journey& journey, int logins, bool breaks) {
  std::vector<Login> all;
  for (int i = 0; i < logins; ++i)
    all.push_back(
        logIn(journey.merchant, i + 1, breaks ? std::optional(std::floor(A_MINUTE * i / logins)) : std::nullopt));
  std::printf("%-10s %-7s %-18s %-18s ", journey.merchant.account, breaks ? "breaks" : "holds",
              qPrintable(describe(all, &Login::in)), qPrintable(describe(all, &Login::read)));
  std::fflush(stdout);

  BadLineTraveller merchant(journey);
  QStringList failed;
  int seed = 0;
  for (const QString& road : journey.roads) {
    allowTimeFor(qUtf8Printable(road));
    const QStringList missing = merchant.missingTexts(road, [&] {
      spoil(merchant.server, ++seed);
      if (breaks) callLater(FIRST_BREAK_MS, [&] { merchant.server.get<localserver::IMServer>().breakLines(); });
    });
    if (!missing.isEmpty()) failed += road;
  }
  std::printf("%d of %d\n", int(failed.size()), int(journey.roads.size()));
  for (const QString& road : failed) std::printf("    %s\n", qPrintable(road));
  std::fflush(stdout);
}

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  using namespace velmora;
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  const QString name = app.arguments().value(1);
  const int logins = app.arguments().value(2, QString::number(LOGINS)).toInt();
  std::puts("merchant   line    get in             read the message   screens that fail");
  for (const Journey& journey : JOURNEYS)
    if (journey.phone == JOURNEYS.front().phone && (name.isEmpty() || name == journey.merchant.account))
      for (const bool breaks : {false, true}) measure(journey, logins, breaks);
}
