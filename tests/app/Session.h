#pragma once

#include <gmock/gmock.h>

#include <QtCore/QTemporaryDir>

#include "app/velmora_for_android.h"
#include "contacts/ContactEvents.h"
#include "desk/DeskEvents.h"
#include "driver/Driver.h"
#include "events/MainScreenEvents.h"
#include "events/SessionEvents.h"
#include "imsocket/IMSocket.h"
#include "localserver/chat/ChatServer.h"
#include "model/Config.h"
#include "mvc/Framework.h"
#include "shell/ShellEvents.h"
#include "shell/session/LoginManager.h"
#include "shell/session/MainScreen.h"
#include "sql/SQLConnect.h"
#include "test_support/Support.h"
#include "ui/core/PopUpManager.h"
#include "utils/ReportLog.h"

namespace velmora {

// Records the events that the session broadcasts.
class Ears : public AbstractLogicModel {
 public:
  inline static QStringList heard;
  void broadcastHandle(const QString& type, const Args& args) override {
    heard.append(args.has<int>(0) ? type + " " + QString::number(args.at<int>(0)) : type);
  }
};

// Runs the whole app, for tests that reach into its beans. A test that needs only taps is a Story.
class SessionTest : public testing::Test {
 protected:
  enum : quint64 { BROKER = demo::BROKER.uid, RECRUITER = demo::RECRUITER.uid, DEALER = demo::DEALER.uid };

  SessionTest() {
    ears.bean<Ears>("earsForTest")
        .on(IMEvent::SHOW_MAININTERFACE, 0)
        .on(IMEvent::LOGIN_FAIL, 0)
        .on(IMEvent::BACK_TO_LOGIN_VIEW, 0)
        .on(IMEvent::HIDE_LOGIN_VIEW, 0)
        .on(IMEvent::LOGIN_SET_DATA, 0)
        .on(IMEvent::LOGIN_RECONNECT, 0)
        .on(IMEvent::USER_STATUS_CHANGE, 0)
        .on(IMEvent::SHOW_LOGIN_VIEW, 0);
    ears.init();
    bean<SQLManager>("sqlManager")->initSQL();
    user = bean<UserInfo>("userInfo");
    Ears::heard.clear();
  }

  void TearDown() override {
    for (const QString& complaint : server.calls.complaints)
      ADD_FAILURE() << "the server complains of " << complaint.toStdString();
  }

  template <class Bean>
  static std::shared_ptr<Bean> bean(const QString& id) {
    return Framework::getInstance().bean<Bean>(id);
  }
  template <class... Carried, class... Given>
  static void tell(const Event<Carried...>& event, const Given&... given) {
    Framework::getInstance().broadcast(event, given...);
  }

  void press(const QString& account, int industry, const QString& password = "velmora123") {
    const auto data = std::make_shared<UserLoginPanelData>();
    data->account = account;
    data->password = password;
    data->industryId = industry;
    EXPECT_TRUE(bean<LoginManager>("loginManager")->startLogin(data));
  }
  // Ends the app, and starts it again with the data that it left on the device. Nobody is logged in then.
  void restartApp() {
    driver.Phone::restart();
    bean<SQLManager>("sqlManager")->initSQL();
    user = bean<UserInfo>("userInfo");
  }
  bool logIn(const QString& account, int industry) {
    press(account, industry);
    return waitFor([&] {
      Clock::instance().advance(0);  // runs tasks that an earlier login has left
      return ready();
    });
  }
  // Whether a login has finished: the merchant is online on the main screen, and the contacts are loaded. Returns true
  // only once for each login, since it then clears the recorded requests.
  bool ready() {
    // The app sends a "statis" request when it has finished loading the contacts.
    const auto& requests = im.requests;
    const bool loaded =
        std::any_of(requests.begin(), requests.end(), [](const auto& one) { return one.cmd() == "statis"; });
    if (user->isOffline() || user->status != UserInfo::ONLINE || !mainScreen() || !loaded) return false;
    im.requests.clear();
    server.calls.forget();
    return true;
  }
  int asked(const std::string& subCmd) const {
    const auto& requests = im.requests;
    return int(
        std::count_if(requests.begin(), requests.end(), [&](const auto& one) { return one.sub_cmd() == subCmd; }));
  }
  // Breaks the IM connection, and waits until the app has noticed: the merchant is offline, or the app has already
  // begun a new login.
  bool losesLine() {
    const int logins = asked("login");
    for (const auto& session : im.sessions()) session->reset();
    return waitFor([&] { return user->isOffline() || asked("login") > logins; });
  }
  static std::shared_ptr<MainScreen> mainScreen() { return ViewNavigator::instance().getViewByClass<MainScreen>(); }
  static int alerts() { return PopUpManager::getInstance().numWindows(); }

  // Lets the app's time pass. After each second, the data on the sockets is handled, however busy the machine is.
  void seconds(int count) {
    for (int i = 0; i < count; ++i) {
      Clock::instance().advance(1000);
      driver.settle();
    }
  }
  // Like seconds(), but only until the condition holds. Returns false if it does not hold in time.
  template <class Condition>
  bool within(int limit, Condition holds) {
    for (int passed = 0; passed < limit; ++passed) {
      driver.settle();
      if (holds()) return true;
      Clock::instance().advance(1000);
    }
    return waitFor(holds, 3000);
  }

  Driver driver{{.now = Clock::instance().now()}};
  LogLines& log = driver.log;
  QTemporaryDir& folder = driver.folder;
  const std::unique_ptr<velmora_for_android>& app = driver.app;
  localserver::World& server = driver.server;
  localserver::IMServer& im = server.get<localserver::IMServer>();
  localserver::ChatServer& chatServer = server.get<localserver::ChatServer>();
  Configuration ears;
  std::shared_ptr<UserInfo> user;
};

}  // namespace velmora
