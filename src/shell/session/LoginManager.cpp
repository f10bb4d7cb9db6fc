#include "shell/session/LoginManager.h"

#include "events/IMEvent.h"
#include "events/Reports.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/user/UserCodes.h"
#include "platform/GetAddress.h"
#include "services/passport/PPUManager.h"
#include "shell/session/MainScreen.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/Leaving.h"
#include "ui/component/ViewNavigator.h"
#include "utils/AppConfig.h"
#include "utils/RandomImage.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char TRY_AGAIN[] = "登录失败,请重试！";
constexpr char PROFILE_FAILED[] = "登录失败，请重试！";

}  // namespace

bool LoginManager::startLogin(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect) {
  tempTimeBegin = Clock::instance().now();
  if (!data || data->account.value().isEmpty() || data->password.value().isEmpty() ||
      data->industryId == BaseIdentityChooseType::DEFAULT) {
    TinyAlertView::instance().showHint("登录数据错误", TinyAlertMode::STATE_WARN);
    return false;
  }
  // He tries it himself, and every server may do.
  if (!reconnect && !attempt_) serverIPManager->beginAnew();
  end();
  // It would start a login of its own in the middle of this one.
  breakHeavy->destroy();
  restarts_ = 0;
  refused_ = false;
  loginData = data;
  loginState = data->isInvisibleLogin ? UserInfo::INVISIBLE : UserInfo::ONLINE;
  isReconnection = reconnect;
  userInfo->setIsOffline(true);
  userInfo->account = data->account;
  userInfo->password = data->password;
  userInfo->industryId = data->industryId.value();
  enter(START_LOGIN_FLOW);
  return true;
}

void LoginManager::restartLogin(const std::shared_ptr<UserLoginPanelData>& data, std::optional<bool> reconnect) {
  // The user waits for the end of a first login: it cannot start over for ever, nor fail without a word. And a server
  // may hang up on everyone it refuses.
  const bool isFirst = attempt_ && !isReconnection;
  const int restarts = isFirst || refused_ ? restarts_ + 1 : 0;
  if (restarts > RETRIES) return giveUp();
  startLogin(data, !isFirst && reconnect.value_or(false));
  restarts_ = restarts;
}

bool LoginManager::changesTrade(const UserLoginPanelData& data) const {
  return ViewNavigator::instance().getViewByClass<MainScreen>() && data.account.value() == shown_.account.value() &&
         data.industryId.value() != shown_.industryId.value();
}

void LoginManager::stopLogin() {
  // A connection on its way would still log in.
  if (attempt_) IMSocket::socket().closeSocket();
  end();
  loginData.reset();
  keepLive->stopKeepLive();
}

void LoginManager::end() {
  attempt_.reset();
  process_.reset();
  armed_ = NOTHING;
  retryNum = 0;
  PlatformManager::instance().timer()->remove(Config::LOGIN_TIME_OUT, {this, &LoginManager::timerHandler});
}

void LoginManager::enter(Reached reached) {
  if (reached == GET_ZHAOPIN_SUCCEED) return finish();
  if (reached != armed_) retryNum = 0;
  armed_ = reached;
  attempt_ = std::make_unique<Attempt>();
  PlatformManager::instance().timer()->add(Config::LOGIN_TIME_OUT, {this, &LoginManager::timerHandler});
  switch (reached) {
    case START_LOGIN_FLOW:
      return getServer();
    case IP_GET_SUCCEED:
      return connectAndLogin();
    case LOGIN_SUCCEED:
      return getCookie();
    case GET_PPU_SUCCEED:
      return loadMembership(attempt_->bound([this](bool loaded) { takeProfile(loaded); }));
    case GET_VIPINFO_SUCCEED:
      return loadRecruiter(attempt_->bound([this](bool loaded) { takeProfile(loaded); }));
    default:
      return;
  }
}

void LoginManager::timerHandler() {
  // One service may be down; where nobody answers any more, the line is, and the login starts over.
  if (armed_ >= LOGIN_SUCCEED) IMSocket::echo();
  const bool cookie = armed_ == LOGIN_SUCCEED;
  const bool profile = armed_ == GET_PPU_SUCCEED || armed_ == GET_VIPINFO_SUCCEED;
  if (profile && isReconnection) return takeProfile(false);
  // Without a cookie the login goes on.
  if (retryNum >= RETRIES) return cookie ? enter(GET_PPU_SUCCEED) : giveUp();
  ++retryNum;
  // Its manager tries again by itself.
  if (cookie) return;
  // Another server may do better.
  armed_ == IP_GET_SUCCEED ? tryNextServer() : enter(armed_);
}

void LoginManager::giveUp() {
  end();
  keepLive->stopKeepLive();
  // Nobody can log in while the server cannot be reached: the screens stay until it is back.
  if (isReconnection && !std::exchange(refused_, false) && !IMSocket::socket().getConnected())
    return broadcast(IMEvent::START_LISTENER_NETWORK);
  broadcast(IMEvent::BACK_TO_LOGIN_VIEW);
  if (isReconnection) return broadcast(IMEvent::START_LISTENER_NETWORK);
  // Otherwise what is left of it would log in by itself some time later.
  breakHeavy->destroy();
  IMSocket::socket().closeSocket();
  AlertView::say("登录超时");
  broadcast(IMEvent::LOGIN_FAIL);
}

// --- The steps

void LoginManager::getServer() {
  serverIPManager->getServerIP(attempt_->bound([this](const QString& address, int port) {
    takeServer(address, port);
    enter(IP_GET_SUCCEED);
  }));
}

void LoginManager::takeServer(const QString& address, int port) {
  if (Config::debug) return;
  Config::serverIp = address;
  Config::serverPort = port;
}

void LoginManager::tryNextServer() {
  serverIPManager->getServerIP(bound([this](const QString& address, int port) { takeServer(address, port); }));
  enter(IP_GET_SUCCEED);
}

void LoginManager::connectAndLogin() {
  userInfoManager->saveIpAndProt(Config::serverIp, Config::serverPort);
  IMSocket::setNotifyGate(false);
  UserLoginData data;
  data.account = loginData->account;
  data.password = loginData->password;
  data.serverIp = Config::serverIp;
  data.serverPort = quint16(Config::serverPort);
  data.clientType = Config::clientType;
  data.clientVersion = AppConfig::versionNumber();
  data.isInvisibleLogin = loginState;
  data.pcCode = GetAddress::getHardWareAddress();
  data.deviceToken = Config::TOCKEN_ID;
  data.sessionTimeOut = SESSION_SECONDS;
  process_ = std::make_unique<LoginProcess>();
  process_->login(data, attempt_->bound([this](const Outcome<QueryUserInfo>& user) { loginCallBack(user); }));
  breakHeavy->startBreakListener();
}

void LoginManager::loginCallBack(const Outcome<QueryUserInfo>& user) {
  if (user) {
    keepLive->startKeepLive();
    keepPollingTime->start();
    takeUser(*user);
    return enter(LOGIN_SUCCEED);
  }
  const Failure& failure = user.failure();
  if (failure.code == APIErrorCode::CONNECT_FAIL && serverIPManager->hasOthers()) return tryNextServer();
  // Unanswered, since the line went: the connection watch starts the login over.
  if (failure.serverCode == SocketErrorCode::SEND_DATA_TIMEOUT && !IMSocket::socket().getConnected()) return;
  refused_ = failure.code == APIErrorCode::LOGIN_FAIL && failure.serverCode != SocketErrorCode::SEND_DATA_TIMEOUT;
  if (const QString text = failureText(failure); !text.isEmpty()) loginErrorPromptHandler(text);
}

void LoginManager::takeUser(const QueryUserInfo& user) {
  const auto field = [&](int number) { return user.infos.value(number); };
  // From now on the account is spelled as the server does it.
  if (const QString name = field(QueryFields::USER_FIELD_USER_NAME);
      !name.isEmpty() && name != loginData->account.value()) {
    UserinfoProxy::getInstance().updateServerSpelling(loginData->account, name);
    loginData->account = name;
    if (changesTrade(*loginData)) leaving::keepUnsaved();  // the form did not know him, and has not asked
  }
  const bool isNew = userInfo->selfUid != user.uid;
  if (isNew && !userInfo->selfUid.isEmpty()) {
    // His screens may wait below the login form.
    leaving::keepUnsaved();
    sessionCloser->forgetUser();
    leaving::removeAllButTop();
  }
  sqlManager->initSQLDB(user.uid);
  // The looks of the contacts are in the user's own database.
  if (isNew) RandomImage::getInstance().restore();
  userInfoManager->saveSelfData(
      user.uid, loginData->account, loginData->password, loginState, field(QueryFields::USER_FIELD_NICK_NAME),
      field(QueryFields::USER_FIELD_PERSONAL_COMMENT), field(QueryFields::USER_FIELD_IS_HONEST_BROKER).toInt(),
      field(QueryFields::USER_FIELD_REAL_NAME));
  ReportLog::report(ReportLogData::LOGIN_INDUSTRY_ID, {"industryid"}, {QString::number(loginData->industryId.value())});
}

void LoginManager::getCookie() {
  PPUManager& manager = PPUManager::getinstance();
  for (const char* type : {PPUManager::EVENT_PPU_SUCC, PPUManager::EVENT_PPU_FAIL})
    manager.addEventListener(type, listener(this, &LoginManager::onCookie));
  manager.createNewSingleton(loginData->account, loginData->password);
}

void LoginManager::onCookie(EventObject&) {
  for (const char* type : {PPUManager::EVENT_PPU_SUCC, PPUManager::EVENT_PPU_FAIL})
    PPUManager::getinstance().removeEventListener(type, listener(this, &LoginManager::onCookie));
  if (armed_ == LOGIN_SUCCEED) enter(GET_PPU_SUCCEED);
}

void LoginManager::loadMembership(const Loaded& loaded) {
  vipBrokerManager->checkIsVip(bound([this, loaded](const Outcome<GetVipInfoResp>& membership) {
    if (!membership) return loaded(false);
    vipUserInfo->setUserServerInfo(membership->vipInfos);
    vipUserInfo->setUserServerCompany(membership->company);
    vipUserInfo->userServerInfos = membership->vipInfos;
    vipUserInfo->getVipType();
    loaded(true);
  }));
}

void LoginManager::loadRecruiter(const Loaded& loaded) {
  zpUserInfoManager->getZPUserVipInfo([loaded](const auto& profile) { loaded(bool(profile)); });
}

void LoginManager::takeProfile(bool loaded) {
  const bool membership = armed_ == GET_PPU_SUCCEED;
  if (!loaded) {
    // Without a line the connection watch starts the login over.
    if (!isReconnection && !IMSocket::socket().getConnected()) return;
    if (!isReconnection) return loginErrorPromptHandler(PROFILE_FAILED);
    membership ? membershipLater() : recruiterLater();
  }
  enter(membership && loginData->industryId == BaseIdentityChooseType::ZP ? GET_VIPINFO_SUCCEED : GET_ZHAOPIN_SUCCEED);
}

void LoginManager::membershipLater() {
  const auto again = [this](bool loaded) {
    if (!loaded) membershipLater();
  };
  membershipAgain_.start(PROFILE_AGAIN_MS, UserSession::instance().bound([this, again] { loadMembership(again); }));
}

void LoginManager::recruiterLater() {
  const auto again = [this](bool loaded) {
    if (!loaded) recruiterLater();
  };
  recruiterAgain_.start(PROFILE_AGAIN_MS, UserSession::instance().bound([this, again] { loadRecruiter(again); }));
}

void LoginManager::finish() {
  // Lost during the last steps: the login starts over.
  if (!IMSocket::socket().getConnected()) return breakHeavy->socketErrorHandler();
  end();
  breakHeavy->startBreakListener();
  serverIPManager->loggedIn();
  const int industry = loginData->industryId;
  userInfo->setIsOffline(false);
  userInfo->hasLoginView = false;
  userInfo->industryId = industry;
  UserinfoProxy::getInstance().updateHasLoginView(loginData->account, false);
  UserinfoProxy::getInstance().updateChooseIndustry(loginData->account, industry);
  ReportLog::report(ReportLogData::LOGIN_INDUSTRY_ID, {"industryid", "viptype"},
                    {QString::number(industry), QString::number(vipUserInfo->vipType)});
  userInfo->isInLogin = false;
  if (changesTrade(*loginData)) leaving::removeAllButTop();
  shown_.account = loginData->account.value();
  shown_.industryId = industry;
  if (ViewNavigator::instance().getViewByClass<MainScreen>()) {
    // Where the line broke during the first loading, that opens the gate, once everybody listens.
    if (!listened_.expired()) IMSocket::setNotifyGate(true);
    // A kick-out was among what had waited.
    if (!loginData) return;
    broadcast(IMEvent::HIDE_LOGIN_VIEW);
    broadcast(IMEvent::USER_STATUS_CHANGE, loginState);
    // By the login form, too, he comes back to screens that hold his contacts.
    broadcast(IMEvent::LOGIN_SET_DATA, loginData, !userInfo->friendListData->empty());
    broadcast(IMEvent::LOGIN_RECONNECT);
  } else {
    userInfoManager->saveSystemSetting(sqlManager->localuser_settingGet(userInfo->selfUid));
    broadcast(IMEvent::LOGIN_SET_DATA, loginData, false);
    broadcast(IMEvent::SHOW_MAININTERFACE);
  }
}

// --- Failures

void LoginManager::loginErrorPromptHandler(const QString& text) {
  // A reconnection says nothing: the time-out of the step tries again.
  if (isReconnection) return;
  end();
  keepLive->stopKeepLive();
  breakHeavy->destroy();
  IMSocket::socket().closeSocket();
  AlertView::say(text);
  broadcast(IMEvent::LOGIN_FAIL);
}

QString LoginManager::failureText(const Failure& failure) const {
  switch (failure.code) {
    case APIErrorCode::ACCOUNT_EMPTY:
      return Config::ACCOUNT_ERROR_TEXT;
    case APIErrorCode::PASSWORD_EMPTY:
      return Config::PASSWORLD_ERROR_TEXT;
    case APIErrorCode::PARAMETER_EMPTY:
      return "账号和密码都不能为空";
    case APIErrorCode::PARAMETER_ERROR:
      return "账号或密码有误";
    case APIErrorCode::REPEAT_LOGIN:
      return "请误重复提交登录";
    case APIErrorCode::CONNECT_FAIL:
      return "网络连接失败,请重试！";
    case APIErrorCode::LOGIN_FAIL:
      break;
    default:
      return retryNum > 2 ? TRY_AGAIN : "";
  }
  switch (failure.serverCode) {
    case EConstPBUserLoginRespCodes::PB_USER_LOGIN_RESP_PASSWD_ERROR:
    case EConstPBUserLoginRespCodes::PB_RESP_CLIENT_ERROR_USERNOTEXIST:
      return Config::ACCOUNT_ERROR_TEXT;
    case SocketErrorCode::SEND_DATA_TIMEOUT:
      return "请求超时";
    default:
      return TRY_AGAIN;
  }
}

}  // namespace velmora
