#pragma once

#include "imsocket/user/ProfileItems.h"
#include "model/UserLoginPanelData.h"
#include "model/UserSession.h"
#include "model/VipUserInfo.h"
#include "services/membership/VIPBrokerManager.h"
#include "shell/session/BreakHeavy.h"
#include "shell/session/LoginProcess.h"
#include "shell/session/ServerIPManager.h"
#include "shell/session/SessionCloser.h"

namespace velmora {

// Logs in, step by step: choose a server, connect and say who we are, fetch the passport cookie, the memberships, and a
// recruiter's profile. A step has ten seconds and three more tries; who cannot connect goes on to the next server at
// once. At the end the main screen opens; where it still stands, after the connection was lost, it goes on. Then the
// profiles are in memory: one that does not come keeps nobody out, and is asked for again later.
//
// One login runs at a time, and only the answer that the present try of the present step waits for is heard.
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

  // False when the data are incomplete: then nothing starts, and the user knows. The outcome comes as broadcasts.
  bool startLogin(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect = false);
  // The same for one that the connection watch asks for.
  void restartLogin(const std::shared_ptr<UserLoginPanelData>& data, std::optional<bool> reconnect);
  // Whether this merchant's screens wait below the login form, and would not fit his new trade.
  bool changesTrade(const UserLoginPanelData& data) const;
  // Nothing follows any more.
  void stopLogin();
  // From now on somebody hears what the server tells this merchant.
  void listenersStarted() { listened_ = UserSession::instance().alive(); }

 private:
  // What has been reached, and with it the step that comes next.
  enum Reached {
    NOTHING,
    START_LOGIN_FLOW,
    IP_GET_SUCCEED,
    LOGIN_SUCCEED,
    GET_PPU_SUCCEED,
    GET_VIPINFO_SUCCEED,
    GET_ZHAOPIN_SUCCEED,
  };
  // One try of one step. Its callbacks end with it.
  struct Attempt : Owner {};

  void enter(Reached reached);
  void end();
  void timerHandler();
  void giveUp();

  using Loaded = std::function<void(bool)>;

  void getServer();
  void takeServer(const QString& address, int port);
  void connectAndLogin();
  void tryNextServer();
  void loginCallBack(const Outcome<QueryUserInfo>& user);
  void takeUser(const QueryUserInfo& user);
  void getCookie();
  void onCookie(EventObject&);
  void loadMembership(const Loaded& loaded);
  void loadRecruiter(const Loaded& loaded);
  void takeProfile(bool loaded);
  void membershipLater();
  void recruiterLater();
  void finish();

  void loginErrorPromptHandler(const QString& text);
  QString failureText(const Failure& failure) const;

  std::shared_ptr<UserLoginPanelData> loginData;
  UserLoginPanelData shown_;  // whose screens there are
  int loginState = 0;
  bool isReconnection = false;
  Reached armed_ = NOTHING;
  int retryNum = 0;
  int restarts_ = 0;                    // of a login whose connection broke
  bool refused_ = false;                // by the server, the last time it was asked
  std::weak_ptr<const void> listened_;  // the session whose listeners are in place
  std::unique_ptr<Attempt> attempt_;
  std::unique_ptr<LoginProcess> process_;
  Timer membershipAgain_, recruiterAgain_;
};

}  // namespace velmora
