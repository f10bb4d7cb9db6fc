// Measures how long a login takes on a bad connection, and which screens fail to load. Each answer takes two to nine
// seconds, and one in twelve is lost. A second run has a connection that also breaks once a minute.
//
//   bench_line               every merchant, with 24 logins on each connection
//   bench_line fangchan 3    only this merchant, with 3 logins on each connection
//
// The times count from the tap on "登录" until the main screen is open, and until a message from before the login is
// shown. A screen fails if, a minute after it was opened, it lacks a text that it shows on a good connection. Other
// programs do not influence the results, since the app's clock is simulated. Each run has the same delays and losses.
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

// The connection breaks FIRST_BREAK_MS after the tap that opens a screen. At that time no request of the screen has
// been answered, because each answer takes at least two seconds.
constexpr int LOGINS = 24, FIRST_BREAK_MS = 1500;
constexpr double A_MINUTE = 60, LONGEST = 1800, STEP = 0.5;  // seconds
constexpr char WORDS[] = "在吗？";

void spoil(localserver::World& server, int seed) {
  server.calls.seed = seed;
  server["*"].jumble(9000, 2000);
  server["*"].oneIn(12).silent();
}

struct Login {
  // Seconds until the main screen is open (`in`) and until the message is shown (`read`); nullopt if that never
  // happens.
  std::optional<double> in, read;
};

// Logs in, and returns how long that took. If `breaksAt` is set, the connection breaks once a minute, at this second of
// the minute.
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
    screens.popToFirstView();  // closes "快速招人", which the app opens for new recruiters
    Framework::getInstance().broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("message"));
    // Close the card with a recruiter's daily login reward, which covers the message.
    if (phone.shows("收下了")) phone.tap("收下了");
    if (phone.shows(WORDS)) login.read = now;
  }
  return login;
}

// Returns how many logins have a time in `reached` (Login::in or Login::read), the median and the longest time.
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
