#include <malloc.h>
#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

#include "Session.h"
#include "chat/view/ChatView.h"
#include "events/ChatEvent.h"
#include "localserver/chat/PayResults.h"
#include "localserver/people/UserService.h"
#include "model/CarWorkbenchData.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "platform/DeviceEvents.h"
#include "platform/GetAddress.h"
#include "platform/Invocation.h"
#include "platform/LocationVo.h"
#include "services/passport/PPUManager.h"
#include "shell/main/MainInterface.h"
#include "shell/session/MenuController.h"
#include "ui/alerts/AlertView.h"
#include "user/Profile.pb.h"
#include "utils/ReportLog.h"
#include "utils/URLLoaderAutoOperatePPU.h"

namespace velmora {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

QString uid(quint64 number) {
  return QString::number(number);
}

// Returns the text of the open alert; empty if there is none.
QString alertText() {
  QString text;
  const std::function<void(const Element&)> look = [&](const Element& element) {
    if (const auto* const alert = dynamic_cast<const AlertView*>(&element)) text = alert->alertText();
    for (int i = 0; i < element.numChildren(); ++i) look(*element.childAt(i));
  };
  look(*ApplicationInfo::stage());
  return text;
}

size_t allocated() {
#ifdef __SANITIZE_ADDRESS__
  return __sanitizer_get_current_allocated_bytes();
#else
  return mallinfo2().uordblks;
#endif
}

TEST_F(SessionTest, LogsInAndLoadsWhatBelongsToTheMerchant) {
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(waitFor([&] { return server["user.login"].count() == 1; }));
  EXPECT_EQ(server["user.login"].last().values.value("pc_code"), GetAddress::getHardWareAddress());
  ASSERT_TRUE(waitFor([&] { return ready(); }));
  EXPECT_EQ(user->selfUid, uid(BROKER));
  EXPECT_EQ(user->nickName, "陈丽华");
  EXPECT_FALSE(PPUManager::getinstance().ppu.isEmpty());
  EXPECT_EQ(WorkBenchData::getInstance().vipType.value(), QrnFatherType::QRN_FATHER_TYPE_FANGCHAN);
  EXPECT_EQ(alerts(), 0) << alertText().toStdString();

  // The app must have loaded the black list, the merchant's own groups, and all friends, whose list has several pages.
  // It shows the merchant's groups between fixed ones, such as "我的好友" (my friends).
  const auto& contacts = chatServer.friends.contacts(BROKER);
  EXPECT_EQ(size_t(user->friendData.count()), contacts.friends.size());
  QStringList groups;
  for (const auto& one : user->friendListData->toVector()) groups.append(one->showName);
  EXPECT_EQ(groups, QStringList({"我的好友", "看房客户", "业主", "未验证好友", "陌生人", "黑名单"}));
  EXPECT_EQ(user->friendListData->at(5)->children.count(), int(contacts.black.size()));
}

TEST_F(SessionTest, TellsWhyALoginFailed) {
  press("fangchan", BaseIdentityChooseType::HOUSE, "wrong");
  ASSERT_TRUE(waitFor([&] { return alerts() > 0; }));
  EXPECT_EQ(alertText(), Config::PASSWORLD_ERROR_TEXT);
  EXPECT_THAT(Ears::heard, ElementsAre("login_fail"));
  PopUpManager::getInstance().cleanPool();
  // After the failure, the app shows no further alert and sends no request.
  im.requests.clear();
  seconds(60);
  EXPECT_EQ(alerts(), 0);
  EXPECT_TRUE(im.requests.empty());

  EXPECT_FALSE(bean<LoginManager>("loginManager")->startLogin(std::make_shared<UserLoginPanelData>()));
}

TEST_F(SessionTest, WhoIsNamedNowhereIsAskedForAgain) {
  proto::user::CUserQueryResp nobody;
  nobody.add_user_results();
  server["user.login"].next().say(QByteArray::fromStdString(proto::user::CUserLoginResp().SerializeAsString()));
  server["user.query"].next().say(QByteArray::fromStdString(nobody.SerializeAsString()));
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(within(30, [&] { return ready(); }));
  EXPECT_EQ(user->selfUid, QString::number(BROKER));
  for (const auto& request : im.requests) EXPECT_TRUE(request.sub_cmd() != "query" || request.uid() == BROKER);
}

// The password was changed on another device, so the server refuses the next login. The app must open the login form
// without an alert, even if the server also closes the connection.
TEST_F(SessionTest, GoesToTheFormWhenThePasswordWasChangedElsewhere) {
  for (const bool hangsUp : {false, true}) {
    SCOPED_TRACE(hangsUp);
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    Ears::heard.clear();
    user->password = "old";
    for (const auto& session : im.sessions()) session->reset();
    auto refusals = asked("login");
    within(60, [&] {
      if (std::exchange(refusals, asked("login")) < asked("login") && hangsUp)
        for (const auto& session : im.sessions()) session->close();
      return Ears::heard.contains("back_to_login_view");
    });
    seconds(20);
    EXPECT_THAT(Ears::heard, Contains("back_to_login_view"));
    EXPECT_EQ(alerts(), 0);
    tell(IMEvent::CHANGE_USER);
    im.requests.clear();
  }
}

// The server has refused a reconnection, and the merchant logs in on the form. The connection breaks during this login,
// so the app begins it again. Then the server refuses to send the merchant's data, and the app must report that the
// login has failed.
TEST_F(SessionTest, TellsWhyALoginFailedThatHadToStartOver) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  user->password = "old";
  for (const auto& session : im.sessions()) session->reset();
  ASSERT_TRUE(within(60, [&] { return Ears::heard.contains("back_to_login_view"); }));
  EXPECT_EQ(alerts(), 0);
  seconds(15);
  int said = 0;
  im.temper.spoil = [&](localserver::IMSession& session, const QByteArray& frame) {
    if (said++ == 3) session.reset();
    return frame;
  };
  im.onRaw("vip", "get_info", [](auto&, const auto&, auto&) { return 500000u; });
  press("fangchan", BaseIdentityChooseType::HOUSE);
  EXPECT_TRUE(within(30, [&] { return alerts() > 0; }));
  EXPECT_EQ(alertText(), "登录失败，请重试！");
}

TEST_F(SessionTest, TellsThatTheServerRefusesToNameHim) {
  server["user.query"].refuse();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  EXPECT_TRUE(within(35, [&] { return alerts() > 0; }));
  EXPECT_EQ(alertText(), "登录失败,请重试！");
}

TEST_F(SessionTest, GivesUpASilentServerAfterFourTries) {
  im.temper.silent = true;
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(waitFor([&] { return !im.sessions().empty(); }));
  seconds(39);
  EXPECT_EQ(alerts(), 0);
  seconds(2);
  EXPECT_EQ(alertText(), "登录超时");
  EXPECT_THAT(Ears::heard, ElementsAre("back_to_login_view", "login_fail"));
  im.temper.silent = false;
  seconds(60);
  EXPECT_TRUE(user->isOffline());
}

TEST_F(SessionTest, ComesBackAfterTheServerWasDownForTwoMinutes) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  seconds(1);  // until the desk has appeared
  const auto screen = mainScreen();
  const int contacts = user->friendData.count();
  im.gone();
  ASSERT_TRUE(waitFor([&] { return user->status == UserInfo::OFFLINE; }));
  EXPECT_TRUE(user->isOffline());
  Ears::heard.clear();
  seconds(120);
  EXPECT_EQ(Ears::heard, QStringList());
  // The merchant has changed their name on the website.
  server.get<localserver::UserService>().changeProfile(BROKER, {{QueryFields::USER_FIELD_NICK_NAME, "陈丽"}});
  ASSERT_TRUE(im.listen());
  ASSERT_TRUE(within(40, [&] { return ready(); }));
  EXPECT_THAT(Ears::heard, ElementsAre("hide_login_view", "user_status_change 1", "login_set_data", "login_reconnect"));
  EXPECT_TRUE(within(5, [&] { return user->nickName == "陈丽"; })) << user->nickName.toStdString();
  EXPECT_EQ(mainScreen(), screen);
  EXPECT_EQ(user->friendData.count(), contacts);
  EXPECT_EQ(alerts(), 0);
  seconds(40);  // long enough for the server to complain if the app sends no keep-alive messages
}

TEST_F(SessionTest, AProfileIsFetchedOnceTheLineIsBack) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  IMSocket::socket().closeSocket();
  QStringList uids;
  bean<UserEventManager>("userEventManager")
      ->queryFriendInfo({uid(RECRUITER)}, [&](const auto& found) { uids += found.value(0).uid; });
  Clock::instance().advance(4000);
  bean<BreakHeavy>("breakHeavy")->socketErrorHandler();
  EXPECT_TRUE(within(20, [&] { return !uids.isEmpty(); }));
  EXPECT_EQ(uids, QStringList(uid(RECRUITER)));
}

// A server that shuts down still accepts connections for a moment, but breaks them at once.
TEST_F(SessionTest, KeepsTheScreensWhenTheServerGoesDuringAReconnection) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const auto screen = mainScreen();
  im.temper.spoil = [](localserver::IMSession& session, const QByteArray& frame) {
    session.reset();
    return frame;
  };
  for (const auto& session : im.sessions()) session->reset();
  ASSERT_TRUE(waitFor([&] { return user->isOffline(); }));
  waitFor([] { return false; }, 50);
  im.gone();
  seconds(120);
  EXPECT_EQ(mainScreen(), screen);
  EXPECT_EQ(user->status, UserInfo::OFFLINE);
  im.temper.spoil = {};
  ASSERT_TRUE(im.listen());
  EXPECT_TRUE(within(60, [&] { return ready(); }));
  EXPECT_EQ(mainScreen(), screen);
}

TEST_F(SessionTest, ComesBackAfterTheServerWasSilentForTwoMinutes) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const int contacts = user->friendData.count();
  const auto screen = mainScreen();
  const auto inFront = [] { return std::dynamic_pointer_cast<MainScreen>(ViewNavigator::instance().currentView()); };
  im.temper.silent = true;
  for (const auto& session : im.sessions()) session->reset();
  seconds(120);
  EXPECT_TRUE(user->isOffline());
  EXPECT_THAT(Ears::heard, Contains("back_to_login_view"));
  EXPECT_THAT(Ears::heard, Not(Contains("login_fail")));
  EXPECT_EQ(inFront(), nullptr);  // the login form is in front, and it is no MainScreen
  im.temper.silent = false;
  ASSERT_TRUE(within(60, [&] { return ready(); }));
  seconds(1);
  EXPECT_EQ(inFront(), screen);
  EXPECT_EQ(user->friendData.count(), contacts);
  EXPECT_EQ(alerts(), 0);
}

// Each round breaks the connection one server message later than the round before, until a login ends without a break.
TEST_F(SessionTest, ComesBackWhenTheLineBreaksDuringAnyStepOfALogin) {
  ASSERT_TRUE(logIn("zhaopin", BaseIdentityChooseType::ZP));
  const auto screen = mainScreen();
  const int contacts = user->friendData.count();
  bool broke = true;
  int word = 0;
  for (; broke && word < 40; ++word) {
    SCOPED_TRACE(word);
    broke = false;
    int said = 0;
    im.temper.spoil = [&](localserver::IMSession& session, const QByteArray& frame) {
      if (!broke && said++ == word) {
        broke = true;
        session.reset();
      }
      return frame;
    };
    for (const auto& session : im.sessions()) session->reset();
    ASSERT_TRUE(within(60, [&] { return ready(); }));
    EXPECT_EQ(mainScreen(), screen);
    EXPECT_EQ(user->friendData.count(), contacts);
    EXPECT_EQ(alerts(), 0) << alertText().toStdString();
  }
  im.temper.spoil = {};
  // `word` is the number of rounds. At least 12 must have had a break, to reach every phase: the handshake, the login,
  // the contact lists, and the requests afterwards. The last round had none.
  EXPECT_GT(word, 12);
  EXPECT_FALSE(broke);
}

TEST_F(SessionTest, AFirstLoginGoesOnOrEndsWithOneAlertWhenTheLineBreaks) {
  for (int word = 0; word < 8; ++word) {
    SCOPED_TRACE(word);
    int said = 0;
    im.temper.spoil = [&](localserver::IMSession& session, const QByteArray& frame) {
      if (said++ == word) session.reset();
      return frame;
    };
    Ears::heard.clear();
    press("fangchan", BaseIdentityChooseType::HOUSE);
    ASSERT_TRUE(within(60, [&] { return ready() || alerts() > 0; }));
    EXPECT_LE(Ears::heard.count("login_fail"), 1);
    EXPECT_EQ(alerts(), Ears::heard.count("login_fail"));
    PopUpManager::getInstance().cleanPool();
    tell(IMEvent::CHANGE_USER);
    // The app waits ten seconds between two reconnections. After this pause, the next one starts at once.
    seconds(10);
    im.requests.clear();
  }
}

TEST_F(SessionTest, AFirstLoginOutlastsAServerThatIsGoneForAWhile) {
  server["vip.get_info"].next().hold();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(waitFor([&] { return asked("get_info") == 1; }));
  im.gone();
  seconds(15);
  EXPECT_EQ(alerts(), 0) << alertText().toStdString();
  ASSERT_TRUE(im.listen());
  EXPECT_TRUE(within(60, [&] { return ready(); }));
}

TEST_F(SessionTest, LeavesNothingOfAMerchantWhenHeLogsOut) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  QSet<QString> known;
  for (const auto& one : user->friendData.toVector()) known.insert(one->uid);
  UnReadNews::getInstance().msgNewsNum = 3;
  user->friendData[0]->msgNum = 3;
  ASSERT_TRUE(bean<UserInfoManager>("userInfoManager")->addSystemMessage(std::make_shared<SystemMessage>()));
  UnReadNews::getInstance().baseDeskPrintNum = 4;
  WorkBenchData::getInstance().fangKeName = "小林";
  CarWorkbenchData::getInstance().vipVervsion = "1.0";
  const auto move = [] {
    const auto place = std::make_shared<LocationVo>();
    place->b_latitude = 39.9;
    place->b_lontitude = 116.4;
    PlatformManager::instance().locationManager().dispatchEvent(AndLocationEvent(place));
  };
  move();
  EXPECT_TRUE(waitFor([&] { return asked("report_coordinate") == 1; }));
  // Neither of these two callbacks may be called, since the merchant logs out first.
  int late = 0;
  LineCalls line;
  UserDispose::check(line, uid(BROKER), {3, 2, 27, 26}, 2, [&](const auto&) { ++late; });
  callLater(1000, UserSession::instance().bound([&] { ++late; }));
  const QString cookie = PPUManager::getinstance().ppu;

  tell(IMEvent::CHANGE_USER);
  EXPECT_EQ(user->selfUid + user->account + user->password + user->nickName + user->signature + user->realName, "");
  EXPECT_EQ(UserInfo::getInstance().selfUid + UserInfo::getInstance().nickName, "");
  EXPECT_EQ(user->friendData.count() + user->friendListData->count() + user->RecentContactsListData->count() +
                user->systemMsgListData->count() + user->friendTempInfo.count(),
            0);
  EXPECT_EQ(UnReadNews::getInstance().notificationNum(), 0);
  EXPECT_EQ(UnReadNews::getInstance().baseDeskPrintNum, 0);
  EXPECT_TRUE(WorkBenchData::getInstance().fangKeName.value().isEmpty());
  EXPECT_EQ(CarWorkbenchData::getInstance().vipVervsion.value(), "2.1");
  EXPECT_TRUE(PPUManager::getinstance().ppu.isEmpty());
  EXPECT_TRUE(URLLoaderAutoOperatePPU::uidString.isEmpty());
  EXPECT_FALSE(mainScreen());
  ASSERT_TRUE(waitFor([&] { return im.sessions(BROKER).empty(); }));
  EXPECT_FALSE(server.get<localserver::WebSessions>().hasCookie(uid(BROKER).toUtf8(), cookie.toUtf8()));
  im.requests.clear();
  move();
  seconds(40);
  EXPECT_EQ(late, 0);
  EXPECT_TRUE(im.requests.empty());

  // Let this request fail: its answer would bring a notice from the site, which counts as unread.
  server["statis.velmora"].fail();
  ASSERT_TRUE(logIn("zhaopin", BaseIdentityChooseType::ZP));
  EXPECT_EQ(user->selfUid, uid(RECRUITER));
  for (const auto& one : user->friendData.toVector()) EXPECT_FALSE(known.contains(one->uid));
  EXPECT_EQ(UnReadNews::getInstance().notificationNum(), 0);
  EXPECT_EQ(user->systemMsgListData->count(), 0);
  seconds(40);
  EXPECT_EQ(late, 0);
  EXPECT_TRUE(im.sessions(BROKER).empty());
}

// A reconnection has failed, so the app shows the login form. Somebody logs in there with another account.
TEST_F(SessionTest, ForgetsTheFormerMerchantWhenAnotherOneLogsIn) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  UnReadNews::getInstance().footPrintNewsNum = 2;
  im.temper.silent = true;
  for (const auto& session : im.sessions()) session->reset();
  ASSERT_TRUE(within(60, [&] { return Ears::heard.contains("back_to_login_view"); }));
  im.temper.silent = false;
  im.requests.clear();
  // Let this request fail: its answer would bring a notice from the site, which counts as unread.
  server["statis.velmora"].fail();
  ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::CAR));
  EXPECT_EQ(user->selfUid, uid(DEALER));
  EXPECT_EQ(UnReadNews::getInstance().notificationNum(), 0);
  EXPECT_EQ(size_t(user->friendData.count()), chatServer.friends.contacts(DEALER).friends.size());
  seconds(60);
  EXPECT_EQ(user->selfUid, uid(DEALER));
  EXPECT_TRUE(im.sessions(BROKER).empty());
}

// Until the server has answered a login, the app sends no other requests: they would carry the uid of the merchant who
// was logged in before.
TEST_F(SessionTest, NothingIsAskedForTheFormerMerchantWhileAnotherOneLogsIn) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  tell(IMEvent::CHANGE_USER);
  LineCalls line;
  const auto expectNothingAsked = [&] {
    im.requests.clear();
    int code = 0;
    UserDispose::check(line, uid(DEALER), {3}, 2, [&](const auto& found) { code = found ? 0 : found.failure().code; });
    seconds(1);
    EXPECT_EQ(code, ResultCode::FAIL_OFFLINE);
    EXPECT_TRUE(im.requests.empty());
  };
  server["user.login"].next().say(QByteArray::fromStdString(proto::user::CUserLoginResp().SerializeAsString()));
  press("ershouche", BaseIdentityChooseType::CAR);
  ASSERT_TRUE(waitFor([&] { return server["user.login"].count() == 1; }));
  driver.settle();
  expectNothingAsked();  // the login's answer had no uid, so nobody is logged in yet
  server["user.login"].hold();
  ASSERT_TRUE(within(60, [&] { return server["user.login"].held() == 1; }));
  expectNothingAsked();
  server["user.login"].release();
  ASSERT_TRUE(waitFor([&] { return ready(); }));
}

// The connection breaks while a merchant's contacts are loading, and then another merchant logs in. The app must not
// load the rest of the first merchant's contacts.
TEST_F(SessionTest, NobodysContactsAreLoadedForTheFormerMerchant) {
  server["user.get_timestamp"].hold();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(within(60, [&] { return server["user.get_timestamp"].held() > 0; }));
  server["user.login"].refuse();
  im.breakLines();
  ASSERT_TRUE(within(120, [] { return Ears::heard.contains("back_to_login_view"); }));
  server["user.login"].mend();
  server["user.query"].hold();
  im.requests.clear();
  press("ershouche", BaseIdentityChooseType::CAR);
  seconds(20);
  EXPECT_GT(asked("query"), 0);
  EXPECT_EQ(asked("get_timestamp"), 0);
}

// A car dealer who logs in again after the connection broke. The server has sent the result of a payment, but has not
// answered the login yet.
class Unanswered : public SessionTest {
 protected:
  void SetUp() override {
    ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::CAR));
    server["user.login"].hold();
    im.breakLines();
    ASSERT_TRUE(within(60, [&] { return server["user.login"].held() > 0; }));
    server.get<localserver::PayResults>().report(DEALER, "1", 50, false);
    seconds(1);
  }
  int receipts() { return server["user.pay_result_ack"].count(); }
};

TEST_F(Unanswered, WhatHasComeReachesNoOtherMerchant) {
  ASSERT_TRUE(within(300, [] { return Ears::heard.contains("back_to_login_view"); }));
  server["user.login"].mend();
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  seconds(5);
  EXPECT_EQ(receipts(), 0);
}

// The server sends the result of a payment only once. If it comes before the login is answered, the app must keep it
// until the next login succeeds.
TEST_F(Unanswered, WhatHasComeReachesHimWithTheNextLogin) {
  server["user.login"].mend();
  im.breakLines();
  EXPECT_TRUE(within(60, [&] { return receipts() == 1; }));
}

TEST_F(SessionTest, LoggingOutStopsALoginWhereverItIs) {
  for (int word = 0; word < 7; ++word) {
    SCOPED_TRACE(word);
    int said = 0;
    im.temper.spoil = [&](localserver::IMSession&, const QByteArray& frame) {
      ++said;
      return frame;
    };
    press("fangchan", BaseIdentityChooseType::HOUSE);
    ASSERT_TRUE(waitFor([&] { return said > word; }));
    tell(IMEvent::CHANGE_USER);
    Ears::heard.clear();
    seconds(50);
    EXPECT_EQ(Ears::heard, QStringList());
    EXPECT_TRUE(user->isOffline());
    EXPECT_TRUE(im.sessions(BROKER).empty());
    EXPECT_EQ(alerts(), 0);
  }
}

TEST_F(SessionTest, AKickOutEndsTheSessionWithOneAlert) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  ViewNavigator::instance().pushView(std::make_shared<View>(), MotionType::NONE);
  const auto open = std::make_shared<AlertView>();
  open->setAlertText("确定要删除这条房源吗？");
  open->show();
  ASSERT_EQ(server.get<localserver::UserService>().kickOut(BROKER), 1);
  ASSERT_TRUE(waitFor([&] { return user->selfUid.isEmpty(); }));
  for (const auto& session : im.sessions()) session->reset();
  im.requests.clear();
  seconds(90);
  EXPECT_EQ(alerts(), 1);
  EXPECT_EQ(alertText(), "你已在其他地方登录");
  EXPECT_FALSE(mainScreen());
  EXPECT_TRUE(im.requests.empty());
  EXPECT_EQ(Ears::heard.count("show_login_view"), 1);
}

TEST_F(SessionTest, AKickOutEndsWithItsConnection) {
  bool kicks = true;
  // The merchant is kicked out in the middle of the login, which then fails.
  im.temper.spoil = [&](localserver::IMSession& session, const QByteArray& frame) {
    if (asked("passport_login") > 0 && std::exchange(kicks, false)) {
      session.notify("user", "kickout", proto::user::CUserKickoutNotifyReq());
      im.temper.silent = true;
    }
    return frame;
  };
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(within(200, [&] { return Ears::heard.contains("login_fail"); }));
  PopUpManager::getInstance().cleanPool();
  im.temper.silent = false;
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_EQ(alertText(), "");
}

// A merchant with an unread message. A reconnection to a silent server has failed, so the app shows the login form.
class GivenUp : public SessionTest {
 protected:
  static constexpr quint64 CUSTOMER = demo::LIN;

  void SetUp() override {
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    chatServer.customers.say(CUSTOMER, BROKER, "在吗？");
    ASSERT_TRUE(within(5, [&] { return unread() == 1; }));
    im.temper.silent = true;
    for (const auto& session : im.sessions()) session->reset();
    ASSERT_TRUE(within(60, [&] { return Ears::heard.contains("back_to_login_view"); }));
    seconds(1);
  }
  bool comeBack(const QString& account, int industry) {
    im.temper.silent = false;
    im.requests.clear();
    const bool in = logIn(account, industry);
    seconds(2);
    return in;
  }
  void tapBoth() {
    Invocation::tell({R"({"from":"mipush","messageType":"msg"})"});
    PlatformManager::instance().notificationManager().dispatchEvent(
        NotificationEvent(NotificationExtentionManager::CODE, NotificationExtentionManager::ACTION));
    seconds(6);
  }
  static int unread() { return UnReadNews::getInstance().msgNewsNum; }
  static bool chatIsOpen() { return ViewNavigator::instance().getViewByClass<ChatView>() != nullptr; }
  static int tab() { return ViewNavigator::instance().getViewByClass<MainInterface>()->tabs->index(); }
};

TEST_F(GivenUp, TapsWaitForTheNextMainScreenOfTheSameMerchant) {
  tapBoth();
  EXPECT_FALSE(chatIsOpen());
  ASSERT_TRUE(comeBack("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_TRUE(chatIsOpen());
  EXPECT_GT(tab(), 0);
}

TEST_F(GivenUp, TapsDoNotReachAnotherMerchant) {
  tapBoth();
  ASSERT_TRUE(comeBack("ershouche", BaseIdentityChooseType::CAR));
  EXPECT_FALSE(chatIsOpen());
  EXPECT_EQ(tab(), 0);
}

// The connection breaks when the server has accepted the other merchant's login, but not sent their profile yet.
TEST_F(GivenUp, AnotherMerchantIsNotBlamedForALineThatBreaksWhileHeLogsIn) {
  im.temper.silent = false;
  server["user.query"].next().hold();
  press("ershouche", BaseIdentityChooseType::CAR);
  ASSERT_TRUE(within(5, [&] { return server["user.query"].held() == 1; }));
  im.requests.clear();
  im.breakLines();
  EXPECT_TRUE(within(60, [&] { return ready(); }));
  EXPECT_NE(TinyAlertView::instance().text(), "登录数据错误");
}

// A customer's unread message can still be read after the next login, even if the customer is no longer a friend.
TEST_F(GivenUp, WhatWasUnreadCanStillBeRead) {
  for (const int group : {5, int(UserInfoManager::Group::STRANGERS)}) {
    ASSERT_TRUE(comeBack("fangchan", BaseIdentityChooseType::HOUSE));
    const auto customer = bean<UserInfoManager>("userInfoManager")->getFriend(uid(CUSTOMER));
    ASSERT_TRUE(customer);
    EXPECT_EQ(customer->tid, group);
    EXPECT_EQ(customer->msgNum, 1);
    EXPECT_EQ(user->teamData[user->teamMap[group]]->msgNum, 1);
    tell(IMEvent::READ_MESSAGE, customer);
    EXPECT_EQ(unread(), 0);
    tell(IMEvent::CHANGE_USER);
    chatServer.friends.removeFriend(BROKER, CUSTOMER);
    chatServer.customers.say(CUSTOMER, BROKER, "还在吗？");
  }
}

TEST_F(SessionTest, KeepsNoMemoryOverAHundredLogins) {
  const auto bytesAfter = [&](int logins) {
    for (int i = 0; i < logins; ++i) {
      EXPECT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
      tell(IMEvent::CHANGE_USER);
      seconds(6);
      Ears::heard.clear();
      log.lines.clear();
      im.requests.clear();
    }
    EXPECT_TRUE(waitFor([] { return !ReportLog::isUploading(); }));
    server.get<localserver::WebServices>().reports.clear();
    // Deletes the objects for which deleteLater() was called, since no event loop runs here.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    return qint64(allocated());
  };
  const qint64 before = bytesAfter(10);
  // The limit is not zero, since the local server stores a little about each login.
  EXPECT_LT(bytesAfter(100) - before, 100'000);
}

}  // namespace
}  // namespace velmora
