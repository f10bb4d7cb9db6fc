/*
 * Checks services around a merchant's login: the choice of an IM server, the passport cookie, taps
 * on push messages, quiet hours and notifications. The login tests first set what the local web or
 * IM server replies, then act through a bean or the driver, and wait until the effect shows.
 * Clock, Settings, PPUManager and the beans keep their state between the steps of a test, so the
 * steps build on each other and cannot be reordered freely. Events are observed by small models
 * that write to static lists.
 */
#include <QtNetwork/QTcpServer>

#include "Session.h"
#include "contacts/QuietHours.h"
#include "driver/Story.h"
#include "events/NotificationEvents.h"
#include "model/WorkBenchData.h"
#include "platform/Invocation.h"
#include "services/passport/PPUManager.h"
#include "shell/mipush/MipushReceiveModel.h"
#include "shell/session/TabSet.h"
#include "user/Session.pb.h"

namespace velmora {
namespace {

using namespace proto::user;

// Goes through the sources in falling order: a newly downloaded list, the stored one, and at last
// the built-in address. Each step relies on what the former ones left in the database and on how
// far the clock has been moved.
TEST_F(SessionTest, ChoosesAServerFromTheListOrFromWhatIsLeft) {
  const auto manager = bean<ServerIPManager>("serverIPManager");
  const auto sql = bean<SQLManager>("sqlManager");
  // Replaces the reply for all later downloads. The handler outlives this call, so it captures the
  // text and the status by value.
  const auto list = [&](const QByteArray& text, int status = 200) {
    server.get<localserver::HttpServer>().on("/server/server_new.xml", [=](const auto&) -> localserver::HttpResponse {
      return {status, text};
    });
  };
  // Waits because the address may come only after a download has succeeded or failed. The result
  // has the form address:port, so one comparison covers both.
  const auto choose = [&] {
    QString chosen;
    manager->getServerIP([&](const QString& address, int port) { chosen = address + ":" + QString::number(port); });
    EXPECT_TRUE(waitFor([&] { return !chosen.isEmpty(); }));
    return chosen;
  };
  const QString builtIn = "127.0.0.1:" + QString::number(im.port());

  // A list without a usable server counts as a failed download, and is not stored.
  for (const char* text : {"", "<x>", "<x><es/></x>", "<x><es><s port='1'/><s ip='a' port='99999'/></es></x>"}) {
    list(text);
    EXPECT_EQ(choose(), builtIn) << text;
  }
  // The list names a usable server, but 1 << 20 spaces make it larger than a mebibyte. That alone
  // must get it refused, and the next check shows that it is not stored either.
  list("<x><es><s ip='10.0.0.1' port='80'/></es>" + QByteArray(1 << 20, ' ') + "</x>");
  EXPECT_EQ(choose(), builtIn) << "with millions of servers the login would stand still";
  EXPECT_TRUE(sql->serverlist_get().empty());
  // One entry without an address does not spoil the list, and the name of the element does not
  // matter: the server is taken from the element that has both ip and port.
  list("<x><es><s port='1'/><any ip='10.0.0.1' port='80'/></es></x>");
  EXPECT_EQ(choose(), "10.0.0.1:80");
  list("<x><es><s ip='10.0.0.2' port='80'/></es></x>", 404);
  Clock::instance().advance(16 * 3600'000);
  EXPECT_EQ(choose(), "10.0.0.1:80");
  Clock::instance().advance(3600'000);
  EXPECT_EQ(choose(), "10.0.0.1:80");
  list("<x><es><s ip='10.0.0.2' port='80'/></es></x>");
  EXPECT_EQ(choose(), "10.0.0.2:80");
  // Of many IM servers, the next login uses the one that was most recently found to accept connections. The app reports
  // it with answers().
  QByteArray many;
  for (int server = 10; server < 40; ++server) many += "<s ip='10.0.0." + QByteArray::number(server) + "' port='80'/>";
  list("<x><es>" + many + "</es></x>");
  Clock::instance().advance(ServerIPManager::FRESH_MS + 1);
  // The second call does not wait for the new list, but gets a server of the old one. The first call's callback is
  // never called.
  QString chosen;
  const auto note = [&](const QString& address, int) { chosen += address + ' '; };
  // The stored list is out of date, so this call starts a download and has no address to give yet.
  manager->getServerIP(note);
  EXPECT_EQ(chosen, "");
  manager->getServerIP(note);
  EXPECT_EQ(chosen, "10.0.0.2 ");
  EXPECT_TRUE(waitFor([&] { return sql->serverlist_get().size() == 30; }));
  // The last, the first and a middle server of the list, so that the place in the list cannot
  // explain the choice.
  for (const char* const answering : {"10.0.0.39", "10.0.0.10", "10.0.0.25"}) {
    manager->beginAnew();
    manager->answers({answering, 80});
    EXPECT_EQ(choose(), answering + QString(":80"));
  }
  // After a change of the app server, the app must not use the list of IM servers from the former one, even if the new
  // one has no list.
  Settings::instance().appServer += "/other";
  EXPECT_EQ(choose(), builtIn);
}

// A list that arrives once the login is done must be stored without counting any of its servers as
// handed out. Otherwise the next login would have fewer servers left to try than there are.
TEST_F(SessionTest, AListThatComesAfterTheLoginTakesNoServersTurn) {
  const auto manager = bean<ServerIPManager>("serverIPManager");
  const auto sql = bean<SQLManager>("sqlManager");
  const auto connect = [&] { manager->getServerIP([](const QString&, int) {}); };
  // The source must equal the current server URL, since lists from another app server are not
  // used.
  const ServerListRow one{.ip = "10.0.0.1", .port = "80", .source = Config::SERVER_URL()},
      other{.ip = "10.0.0.2", .port = "80", .source = Config::SERVER_URL()};
  sql->serverlist_save({one, other});
  seconds(1);  // until the requests of the app's start are answered
  Clock::instance().advance(ServerIPManager::FRESH_MS + 1);
  server.get<localserver::HttpServer>().on("/server/server_new.xml", [](const auto&) -> localserver::HttpResponse {
    return {200, "<x><es><s ip='10.0.0.2' port='80'/><s ip='10.0.0.1' port='80'/></es></x>"};
  });
  // The first call starts the download and waits for it, the second gets a server from the old
  // list. This puts the login before the arrival of the new list.
  connect();
  connect();  // before the list has come
  manager->loggedIn();
  // The new list has the two servers in reverse order, so the other one in front is the sign that
  // it has replaced the stored rows.
  EXPECT_TRUE(waitFor([&] { return sql->serverlist_get().front().ip == other.ip; }));
  Clock::instance().advance(3600'000);
  connect();
  // One of the two servers has just been handed out, so exactly the second must still be left.
  EXPECT_TRUE(manager->hasOthers()) << "he would wait for one that is gone";
}

TEST_F(SessionTest, AnOldListSendsNobodyToAServerThatIsGone) {
  // Listens on a free port, but nothing here ever reads or replies. A connection to it succeeds,
  // while the login would wait for an answer in vain.
  QTcpServer silent;
  ASSERT_TRUE(silent.listen(QHostAddress::LocalHost));
  const QString port = QString::number(silent.serverPort());
  bean<SQLManager>("sqlManager")->serverlist_save({{.ip = "127.0.0.1", .port = port, .source = Config::SERVER_URL()}});
  seconds(1);  // until the requests of the app's start are answered
  Clock::instance().advance(ServerIPManager::FRESH_MS + 1);
  press("fangchan", BaseIdentityChooseType::HOUSE);
  const qint64 begin = Clock::instance().ticks();
  EXPECT_TRUE(within(20, [&] { return ready(); }));
  // The limit of 20 above only ends the waiting. This is the real demand: the outdated list must
  // cost less than 5000 ticks.
  EXPECT_LT(Clock::instance().ticks() - begin, 5000);
}

// The first web calls of the desk show hints. They must not replace the message about the missing passport.
TEST_F(SessionTest, ThatThePassportIsMissingStaysUntilItIsRead) {
  // The call itself succeeds with 200000, and only the code 9 in the data says that there is no
  // passport.
  im.on<CUserPassportLoginReq, CUserPassportLoginResp>("user", "passport_login", [](auto&, const auto&, auto& reply) {
    reply.set_resp_data(R"({"code":"9"})");
    return 200000u;
  });
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(within(10, [&] { return mainScreen() != nullptr; }));
  // Leaves the desk time for its web calls, whose hints could push the message away. The text of
  // its button serves as the sign that the message still shows.
  seconds(10);
  EXPECT_TRUE(driver.texts().contains("知道了"));
  driver.back();
  seconds(2);
  EXPECT_FALSE(driver.texts().contains("知道了"));
}

TEST_F(SessionTest, KeepsThePassportCookie) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  PPUManager& manager = PPUManager::getinstance();
  const QString cookie = manager.ppu;
  EXPECT_TRUE(cookie.startsWith("PPU=\"") && cookie.endsWith('"')) << cookie.toStdString();
  im.requests.clear();
  EXPECT_EQ(manager.ppuValue(), cookie);
  // The condition never holds, so this merely lets events run. A request that ppuValue() had
  // started would be recorded by then.
  waitFor([] { return false; }, 20);
  EXPECT_EQ(asked("passport_login"), 0);

  // If a web service has deleted the cookie, the app requests a new one, once for all callers that need it meanwhile.
  im.requests.clear();
  manager.replaceCookie({});
  // The first of these calls starts the request, and the others find it under way. All return null
  // at once instead of waiting.
  for (int row = 0; row < 5; ++row) EXPECT_TRUE(manager.ppuValue().isNull());
  ASSERT_TRUE(waitFor([&] { return !manager.ppuValue().isNull(); }));
  EXPECT_EQ(asked("passport_login"), 1);

  // Only the pointer to the data is captured, which is enough because the cases pass string
  // literals.
  const auto answer = [&](quint32 code, const char* data) {
    im.on<CUserPassportLoginReq, CUserPassportLoginResp>("user", "passport_login",
                                                         [=](auto&, const auto&, auto& reply) {
                                                           reply.set_resp_data(data);
                                                           return code;
                                                         });
  };
  // Code 9 has its own text, which wins over the errorMsg of the server, while code 5 shows the
  // errorMsg. The code may be a string or a number. A refusal within the data is final after one
  // request, but a failed call such as 500000 is tried three times before the error is reported.
  struct {
    quint32 code;
    const char *data, *text;
    int requests;
  } const cases[] = {
      {200000, R"({"code":"9","errorMsg":"risk"})", "您的账号存在风险，请到Orvane网站修改密码后重新登录", 1},
      {200000, R"({"code":11})", "请先回填您的认证手机确认码才能继续操作", 1},
      {200000, R"({"code":"5","errorMsg":"服务器忙"})", "服务器忙", 1},
      {200000, "<html>", "获取PPU失败", 1},
      {500000, "", "数据获取失败！已与服务器断开连接，请重新登录", 3},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.text);
    answer(one.code, one.data);
    im.requests.clear();
    int answers = 0;
    // One named listener serves both events, so that it can be removed again. It refers to a
    // variable of this round and must not stay registered beyond it.
    const Listener count = [&](EventObject&) { ++answers; };
    for (const char* type : {PPUManager::EVENT_PPU_SUCC, PPUManager::EVENT_PPU_FAIL})
      manager.addEventListener(type, count);
    manager.createNewSingleton("fangchan", "velmora123");
    EXPECT_TRUE(waitFor([&] { return answers > 0; }));
    for (const char* type : {PPUManager::EVENT_PPU_SUCC, PPUManager::EVENT_PPU_FAIL})
      manager.removeEventListener(type, count);
    EXPECT_EQ(manager.PPUERRORMESSAGE, one.text);
    // Waiting ends with the first event, but with three tries there must still be a single one,
    // not one for each try.
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(asked("passport_login"), one.requests);
  }
  EXPECT_TRUE(manager.ppuValue().isNull());
  EXPECT_THROW(manager.createNewSingleton("fangchan", ""), Error);
  EXPECT_EQ(PPUManager::cookieText("PPU=\"a\""), "");
}

// A login continues without the passport cookie, also if the request for the cookie gets no answer.
TEST_F(SessionTest, LogsInWithoutACookie) {
  server["user.passport_login"].silent();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  EXPECT_TRUE(within(45, [&] { return ready(); }));
}

TEST_F(SessionTest, ATapOnAPushMessageWaitsForTheMainScreen) {
  // A local struct cannot use the automatic variables of the function around it, hence static. The
  // list would keep its entries if the test ran again in the same process, so it is cleared first.
  static QStringList clicks;
  clicks.clear();
  struct Clicks : AbstractLogicModel {
    void take(const QString& from, const QString& type) { clicks.append(from + ":" + type); }
  };
  Configuration document;
  document.bean<Clicks>("clicksForTest").on(IMEvent::MIPUSH_CLICK, &Clicks::take);
  document.init();
  const auto tap = [](const char* type) {
    Invocation::tell({QString(R"({"from":"mipush","messageType":"%1"})").arg(type)});
  };

  Invocation::tell({"no json"});
  Invocation::tell({R"({"from":"elsewhere"})"});
  // Tapped before the login, this is kept back and delivered as msg once the main screen is there.
  // The two calls before it are no push messages and leave no trace.
  tap("fc_djj");
  EXPECT_EQ(clicks, QStringList());
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  seconds(1);
  EXPECT_EQ(clicks, QStringList({"mipush:msg"}));
  clicks.clear();
  for (const char* type : {"fc_qfy", "zp", "set", "", "unknown"}) tap(type);
  // With the main screen open, taps are delivered at once, without waiting. The type zp falls back
  // to default for a merchant of the trade HOUSE, whereas zp_tel gives zp for one of the trade ZP
  // below.
  EXPECT_EQ(clicks, QStringList({"mipush:fc_qfy", "mipush:default", "mipush:set", "mipush:default", "mipush:default"}));

  // A push message that is tapped while nobody is logged in is opened for the merchant who logs in next.
  tell(IMEvent::CHANGE_USER);
  clicks.clear();
  tap("zp_tel");
  EXPECT_EQ(clicks, QStringList());
  ASSERT_TRUE(logIn("zhaopin", BaseIdentityChooseType::ZP));
  seconds(1);
  EXPECT_EQ(clicks, QStringList({"mipush:zp"}));
}

// The setting reads switch|from|until. The start belongs to the quiet time; the end does so only
// if the span crosses midnight: 22:00 to 08:00 includes 08:00, but 08:00 to 20:00 excludes 20:00.
// Equal times cover just that minute, and an empty or unreadable setting means no quiet time.
TEST(QuietHours, AreReadFromTheSetting) {
  const struct {
    const char *setting, *time;
    bool quiet;
  } cases[] = {{"1|22:00|08:00", "23:30", true},  {"1|22:00|08:00", "08:00", true},   {"1|22:00|08:00", "08:01", false},
               {"1|08:00|20:00", "08:00", true},  {"1|08:00|20:00", "20:00", false},  {"1|12:00|12:00", "12:00", true},
               {"1|12:00|12:00", "12:01", false}, {"-1|00:00|23:59", "12:00", false}, {"", "12:00", false},
               {"1|x|y", "00:00", false}};
  for (const auto& one : cases)
    EXPECT_EQ(QuietHours::contain(one.setting, QTime::fromString(one.time)), one.quiet) << one.setting << one.time;
}

TEST_F(Story, TheNotificationRingsAsTheMerchantHasSetIt) {
  using Notice = NotificationExtentionManager;
  namespace Trade = BaseIdentityChooseType;
  // The span from 12:01 to 12:00 crosses midnight and includes its end, so it covers every minute
  // and the test does not depend on the time of day. The leading -1 switches the same span off.
  constexpr char ALL_DAY[] = "1|12:01|12:00", NEVER[] = "-1|12:01|12:00";
  // For CAR, the visitors switch alone decides about FOOTPRINT: with 1 it rings fully, even with
  // sound and vibration off and in quiet hours. For HOUSE, that switch has no effect, and
  // FOOTPRINT obeys the other settings like a message.
  const struct {
    int type, trade, sound, vibration, visitors;
    const char *quietHours, *ring;
  } cases[] = {{Notice::CHAT_MESSAGE, Trade::HOUSE, 1, 1, -1, NEVER, "sound vibration"},
               {Notice::CHAT_MESSAGE, Trade::CAR, 1, -1, -1, NEVER, "sound"},
               {Notice::SYSTEM_MESSAGE, Trade::HOUSE, -1, 1, 1, NEVER, "vibration"},
               {Notice::CHAT_MESSAGE, Trade::CAR, 1, 1, 1, ALL_DAY, ""},
               {Notice::FOOTPRINT, Trade::HOUSE, 1, 1, 1, ALL_DAY, ""},
               {Notice::FOOTPRINT, Trade::HOUSE, -1, 1, -1, NEVER, "vibration"},
               {Notice::FOOTPRINT, Trade::CAR, 1, 1, -1, NEVER, ""},
               {Notice::FOOTPRINT, Trade::CAR, -1, -1, 1, ALL_DAY, "sound vibration"}};
  const auto manager = Framework::getInstance().bean<Notice>("notificationExtentionManager");
  UserInfo& user = *manager->userInfo;
  for (const auto& one : cases) {
    user.industryId = one.trade;
    user.soundSwitch = one.sound;
    user.vibrateSwitch = one.vibration;
    user.footprintTip = one.visitors;
    user.isnotdisturb = one.quietHours;
    manager->showNotification("新消息", one.type);
    // The difference of the pointers is the index of the case. It works only while the loop
    // variable is a reference into the array.
    EXPECT_EQ(ring(), one.ring) << &one - cases;
    manager->showNotification("又一条", one.type);
    EXPECT_EQ(ring(), "") << "right after another";
    // Without this pause, the next case would fall into the gap after this one and stay silent
    // whatever its settings.
    wait(Notice::ALERT_GAP_MS / 1000.0);
  }
}

// While the first running notice stands, a second call changes nothing. An ordinary notification
// takes its place, after which the third call shows its text, again as the only notification.
TEST_F(Story, TheRunningNoticeShowsOnceUntilAnotherHasTakenItsPlace) {
  const auto manager = Framework::getInstance().bean<NotificationExtentionManager>("notificationExtentionManager");
  manager->showOngoingNotification("一");
  manager->showOngoingNotification("二");
  EXPECT_EQ(notifications(), QStringList{"一: OrvaneVelmora正在运行"});
  manager->showNotification("系统消息", NotificationExtentionManager::SYSTEM_MESSAGE);
  manager->showOngoingNotification("三");
  EXPECT_EQ(notifications(), QStringList{"三: OrvaneVelmora正在运行"});
}

TEST_F(SessionTest, ATapOnTheNotificationOpensWhatItToldOf) {
  static QStringList opened;
  opened.clear();
  struct Screens : AbstractLogicModel {
    void broadcastHandle(const QString& type, const Args& args) override {
      // Appends the number to the event's name, so 1001 gives show_commom_type1001. Events without
      // a number leave the bare name.
      opened.append(type + (args.has<int>(0) ? QString::number(args.at<int>(0)) : QString()));
    }
  };
  Configuration document;
  document.bean<Screens>("screensForTest")
      .on(IMEvent::SHOW_CHAT_VIEW)
      .on(IMEvent::SHOW_COMMOM_TYPE)
      .on(IMEvent::SHOW_SYSTEM_MESSAGE_TAB);
  document.init();
  const auto manager = bean<NotificationExtentionManager>("notificationExtentionManager");
  // Returns what this tap has opened and empties the list in the same step, so that no result
  // leaks into the next check.
  const auto tap = [] {
    PlatformManager::instance().notificationManager().dispatchEvent(
        NotificationEvent(NotificationExtentionManager::CODE, NotificationExtentionManager::ACTION));
    return std::exchange(opened, {}).join(',');
  };
  EXPECT_EQ(tap(), "");
  manager->showNotification("小林找房：在吗？", NotificationExtentionManager::CHAT_MESSAGE, "1");
  EXPECT_EQ(tap(), "show_chat_view");
  // Five seconds after a tap, the app removes the tapped notification, but not one that was shown meanwhile.
  seconds(3);
  manager->showNotification("新评价", NotificationExtentionManager::SYSTEM_MESSAGE, {}, 1001);
  // Now six seconds have passed since the first tap, so its removal is due, yet the notification
  // shown three seconds ago must still open its screen.
  seconds(3);
  EXPECT_EQ(tap(), "show_commom_type1001");
  seconds(6);
  EXPECT_EQ(tap(), "");
  manager->showNotification("系统消息", NotificationExtentionManager::SYSTEM_MESSAGE);
  // The notification belongs to the merchant who was logged in, so after the change of user a tap
  // on it must open nothing.
  tell(IMEvent::CHANGE_USER);
  EXPECT_EQ(tap(), "");
}

}  // namespace
}  // namespace velmora
