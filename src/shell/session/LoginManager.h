#pragma once

#include "imsocket/user/ProfileItems.h"
#include "model/UserLoginPanelData.h"
#include "model/UserSession.h"
#include "model/VipUserInfo.h"
#include "services/membership/VIPBrokerManager.h"
#include "shell/session/BreakHeavy.h"
#include "shell/session/LoginDispose.h"
#include "shell/session/ServerIPManager.h"
#include "shell/session/SessionCloser.h"

namespace velmora {

// Logs a merchant in, and opens the main screen. The steps are:
// - Connect to a server, and log in there.
// - Request the merchant's profile.
// - Request the login cookie, the memberships and a recruiter's profile, all in parallel.
//
// A step without an answer for ten seconds is repeated, up to three times. If a server cannot be reached, another one
// is tried at once.
//
// If the connection is lost during the login, the login starts again, but keeps the data that it has received. If it is
// lost later, the new login is a reconnection: it waits only for the cookie, since the other data is in memory.
class LoginManager : public AbstractLogicModel {
 public:
  static constexpr int RETRIES = 3;
  static constexpr qint64 PROFILE_AGAIN_MS = 30'000;
  static constexpr quint32 SESSION_SECONDS = 43'200;

  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<KeepLive> keepLive;
  std::shared_ptr<KeepPollingTime> keepPollingTime;
  std::shared_ptr<ServerIPManager> serverIPManager;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;
  std::shared_ptr<BreakHeavy> breakHeavy;
  std::shared_ptr<SessionCloser> sessionCloser;

  qint64 tempTimeBegin = 0;  // when the last login was started, milliseconds since the epoch

  // Starts a login, and cancels one that is under way. If the data is incomplete, does neither, tells the merchant, and
  // returns false. The result comes as events.
  bool startLogin(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect = false);
  // Starts the login again after the connection was lost. If a first login was restarted RETRIES times, or a
  // reconnection that the server has refused, shows the login form instead. Reconnections go on without limit, even
  // behind the form.
  void restartLogin(const std::shared_ptr<UserLoginPanelData>& data, std::optional<bool> reconnect);
  // Cancels a login that is under way, and stops KeepLive. Also call BreakHeavy::destroy(): otherwise, the loss of the
  // connection starts a new login.
  void stopLogin();

 private:
  enum Step { NONE, CONNECT, ASK_WHO_THAT_IS, ASK_FOR_PROFILES };
  // The parts of the merchant's data that a login requests.
  enum Part { USER = 1, COOKIE = 2, MEMBERSHIP = 4, RECRUITER = 8 };
  // One attempt to connect and log in, with the requests that follow over the same connection. Once this object is
  // destroyed, their callbacks are not called.
  struct Attempt : CallbackOwner {
    LoginDispose login;
    LineCalls line;
    QString uid;
  };

  void enter(Step step);
  void wait();
  void end();
  void timerHandler();
  void giveUp();

  void chooseServer();
  void connectAndLogin();
  void onRead(const SocketDataAgent&);
  void loginCallBack(const Outcome<UserLoginResp>& session);
  void askWhoThatIs();
  void takeUser(const QueryUserInfo& user);
  void getCookie();
  void onCookie(EventObject&);
  void askForProfiles();
  void takeMembership(const GetVipInfoResp& membership);
  void take(Part part);
  template <class Data>
  void take(Part part, const Outcome<Data>& profile);
  void goOn();
  void finish();

  void loginErrorPromptHandler(const QString& text);

  std::shared_ptr<UserLoginPanelData> loginData;
  UserLoginPanelData shown_;  // account and trade of the merchant whose screens are open
  int loginState = 0;
  bool isReconnection = false;
  Step step_ = NONE;
  int missing_ = 0;  // the data that the login still has to receive, as bits of Part
  int retryNum = 0;
  // How often the login was restarted after a lost connection, since it last made progress.
  int restarts_ = 0;
  bool refused_ = false;  // the server has refused the last login
  std::unique_ptr<Attempt> attempt_;
  Timer patience_;
};

}  // namespace velmora
