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

// Logs in, step by step: choose a server, connect and log in, ask who that is, and then side by side for the passport
// cookie, the memberships and a recruiter's profile. At the end the main screen opens; where it still stands, after the
// connection was lost, it goes on.
//
// A step that hears nothing for ten seconds tries again, three times. Who cannot connect goes on to the next server at
// once. What the server has told stays known: a later try, also over another line, asks for the rest. Who is back has
// all of it in memory, and waits for a new cookie alone.
//
// One login runs at a time, and nothing is heard that came over an earlier connection.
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
  // Nothing follows any more.
  void stopLogin();

 private:
  enum Step { NONE, CONNECT, ASK_WHO_THAT_IS, ASK_FOR_PROFILES };
  // What the server tells of a merchant.
  enum Part { USER = 1, COOKIE = 2, MEMBERSHIP = 4, RECRUITER = 8 };
  // One connection. Its callbacks end with it.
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
  UserLoginPanelData shown_;  // whose screens there are
  int loginState = 0;
  bool isReconnection = false;
  Step step_ = NONE;
  int missing_ = 0;  // Parts
  int retryNum = 0;
  int restarts_ = 0;      // of a login whose connection broke, since it has got on
  bool refused_ = false;  // by the server, the last time it was asked
  std::unique_ptr<Attempt> attempt_;
  Timer patience_;
};

}  // namespace velmora
