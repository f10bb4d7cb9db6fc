#include "shell/session/LoginManager.h"

#include "contacts/ContactEvents.h"
#include "desk/DeskEvents.h"
#include "events/MainScreenEvents.h"
#include "events/Reports.h"
#include "events/SessionEvents.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/user/UserCodes.h"
#include "platform/GetAddress.h"
#include "services/passport/PPUManager.h"
#include "shell/ShellEvents.h"
#include "shell/session/MainScreen.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "utils/AppConfig.h"
#include "utils/RandomImage.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

QString textOf(const Failure& failure) {
  if (failure.code == APIErrorCode::CONNECT_FAIL) return "网络连接失败,请重试！";
  switch (failure.serverCode) {
    case EConstPBUserLoginRespCodes::PB_USER_LOGIN_RESP_PASSWD_ERROR:
    case EConstPBUserLoginRespCodes::PB_RESP_CLIENT_ERROR_USERNOTEXIST:
      return Config::ACCOUNT_ERROR_TEXT;
    case SocketErrorCode::SEND_DATA_TIMEOUT:
      return "请求超时";
    default:
      return "登录失败,请重试！";
  }
}

// Whether the request has had no answer, as opposed to a refusal.
bool isSilence(const Failure& failure) {
  return failure.code == ResultCode::TIMEOUT || failure.code == ResultCode::FAIL_OFFLINE;
}

}  // namespace

bool LoginManager::startLogin(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect) {
  tempTimeBegin = Clock::instance().now();
  if (!data || data->account.value().isEmpty() || data->password.value().isEmpty() ||
      data->industryId == BaseIdentityChooseType::DEFAULT) {
    TinyAlertView::instance().showHint("登录数据错误", TinyAlertMode::STATE_WARN);
    return false;
  }
  // Unless this is a reconnection or a login is under way, forget which servers were tried, so that each can be used.
  if (!reconnect && step_ == NONE) serverIPManager->beginAnew();
  end();
  // Stop the connection watch, which would start another login in the middle of this one.
  breakHeavy->destroy();
  restarts_ = 0;
  refused_ = false;
  loginData = data;
  loginState = data->isInvisibleLogin ? UserInfo::INVISIBLE : UserInfo::ONLINE;
  isReconnection = reconnect;
  missing_ = USER | COOKIE | MEMBERSHIP;
  if (data->industryId == BaseIdentityChooseType::ZP) missing_ |= RECRUITER;
  userInfo->setIsOffline(true);
  userInfo->account = data->account;
  userInfo->password = data->password;
  userInfo->industryId = data->industryId.value();
  enter(CONNECT);
  return true;
}

void LoginManager::restartLogin(const std::shared_ptr<UserLoginPanelData>& data, std::optional<bool> reconnect) {
  // Limit the restarts of a first login, since the merchant waits for its result. Also limit them after a refusal: if
  // the server closes the connection with each refusal, the login would restart forever.
  const bool isFirst = step_ != NONE && !isReconnection;
  const int restarts = isFirst || refused_ ? restarts_ + 1 : 0;
  if (restarts > RETRIES) return giveUp();
  const int missing = missing_;
  startLogin(data, !isFirst && reconnect.value_or(false));
  restarts_ = restarts;
  if (isFirst) missing_ = missing;
}

void LoginManager::stopLogin() {
  // Close a connection that is being opened: it would still log in.
  if (step_ != NONE) IMSocket::socket().closeSocket();
  end();
  loginData.reset();
  keepLive->stopKeepLive();
}

void LoginManager::end() {
  attempt_.reset();
  patience_.stop();
  step_ = NONE;
  retryNum = 0;
}

void LoginManager::enter(Step step) {
  if (step != step_) retryNum = 0;
  step_ = step;
  wait();
  // Also check the connection. If the server is down, repeating this step does not help: the check then reports the
  // connection as lost, and the login starts again.
  if (step != CONNECT) IMSocket::echo();
  switch (step) {
    case NONE:
      return;
    case CONNECT:
      return chooseServer();
    case ASK_WHO_THAT_IS:
      return askWhoThatIs();
    case ASK_FOR_PROFILES:
      if (retryNum == 0) keepLive->startKeepLive();
      return askForProfiles();
  }
}

void LoginManager::wait() {
  patience_.repeat(Config::LOGIN_TIME_OUT * 1000, [this] { timerHandler(); });
}

void LoginManager::timerHandler() {
  if (retryNum >= RETRIES) return giveUp();
  ++retryNum;
  enter(step_);
}

void LoginManager::giveUp() {
  end();
  keepLive->stopKeepLive();
  // If no server can be reached, a login form would be of no use. After a reconnection has failed for this reason, keep
  // the screens open and wait for a server.
  if (isReconnection && !std::exchange(refused_, false) && !IMSocket::socket().getConnected())
    return broadcast(IMEvent::START_LISTENER_NETWORK);
  broadcast(IMEvent::BACK_TO_LOGIN_VIEW);
  if (isReconnection) return broadcast(IMEvent::START_LISTENER_NETWORK);
  // Close the connection: otherwise, the server could still accept this login later. Also stop breakHeavy, which starts
  // a new login by itself after a lost connection.
  breakHeavy->destroy();
  IMSocket::socket().closeSocket();
  AlertView::say("登录超时");
  broadcast(IMEvent::LOGIN_FAIL);
}

// --- The steps of a login

void LoginManager::chooseServer() {
  attempt_ = std::make_unique<Attempt>();
  serverIPManager->getServerIP(attempt_->bound([this](const QString& address, int port) {
    if (!Config::debug) {
      Config::serverIp = address;
      Config::serverPort = port;
    }
    connectAndLogin();
  }));
}

void LoginManager::connectAndLogin() {
  wait();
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
  IMSocket::socket().addListener(SocketManage::SOCKET_READ, {this, &LoginManager::onRead});
  attempt_->login.login(data,
                        attempt_->bound([this](const Outcome<UserLoginResp>& session) { loginCallBack(session); }));
  breakHeavy->startBreakListener();
}

// Restarts the time-out when the server continues the handshake: a slow server needs more time, but it is not down.
void LoginManager::onRead(const SocketDataAgent&) {
  if (step_ == CONNECT) wait();
}

void LoginManager::loginCallBack(const Outcome<UserLoginResp>& session) {
  if (session) {
    // Ignore an answer that names no user: it has logged nobody in.
    if (!IMSocket::isLoggedIn()) return;
    keepPollingTime->start();
    attempt_->uid = session->uid;
    const bool isKnown = session->uid == userInfo->selfUid && (isReconnection || !(missing_ & USER));
    return enter(isKnown ? ASK_FOR_PROFILES : ASK_WHO_THAT_IS);
  }
  const Failure& failure = session.failure();
  if (failure.code == APIErrorCode::CONNECT_FAIL && serverIPManager->hasOthers()) return enter(CONNECT);
  // If the answer is missing because the connection was lost, do nothing: the connection watch starts the login again.
  if (failure.serverCode == SocketErrorCode::SEND_DATA_TIMEOUT && !IMSocket::socket().getConnected()) return;
  refused_ = failure.code == APIErrorCode::LOGIN_FAIL && failure.serverCode != SocketErrorCode::SEND_DATA_TIMEOUT;
  loginErrorPromptHandler(textOf(failure));
}

void LoginManager::askWhoThatIs() {
  const QList<int> fields = {QueryFields::USER_FIELD_NICK_NAME,        QueryFields::USER_FIELD_USER_NAME,
                             QueryFields::USER_FIELD_PERSONAL_COMMENT, QueryFields::USER_FIELD_IS_HONEST_BROKER,
                             QueryFields::USER_FIELD_HEAD_IMAGE,       QueryFields::USER_FIELD_REAL_NAME};
  UserDispose::check(attempt_->line, attempt_->uid, fields, UserQueryType::USER_QUERY_TYPE_SELF,
                     [this](const auto& found) {
                       if (step_ != ASK_WHO_THAT_IS && !(missing_ & USER)) return;
                       if (!found && retryNum >= RETRIES && !isSilence(found.failure()))
                         return loginErrorPromptHandler(textOf(found.failure()));
                       // Ignore another user's profile: its uid would become the sender id.
                       if (!found || found->infos.empty() || found->infos.front().uid != attempt_->uid) return;
                       takeUser(found->infos.front());
                       take(USER);
                       if (step_ == ASK_WHO_THAT_IS) enter(ASK_FOR_PROFILES);
                     });
}

void LoginManager::takeUser(const QueryUserInfo& user) {
  const auto field = [&](int number) { return user.infos.value(number); };
  // From now on, use the server's spelling of the account.
  if (const QString name = field(QueryFields::USER_FIELD_USER_NAME);
      !name.isEmpty() && name != loginData->account.value()) {
    UserinfoProxy::getInstance().updateServerSpelling(loginData->account, name);
    loginData->account = name;
  }
  const bool isNew = userInfo->selfUid != user.uid || shown_.industryId.value() != loginData->industryId.value();
  if (isNew && !userInfo->selfUid.isEmpty()) {
    // Close the former merchant's screens, which may still be open below the login form.
    ViewNavigator& navigator = ViewNavigator::instance();
    navigator.keepUnsaved();
    UserinfoProxy::getInstance().updateHasLoginView(shown_.account, true);
    sessionCloser->forgetUser();
    while (navigator.numViews() > 1) navigator.removeView(*navigator.getViewByClass<View>(), MotionType::NONE);
  }
  // Open the database in this step only. In a later step the database is open already and in use by screens, and
  // opening it again would close it first.
  if (step_ == ASK_WHO_THAT_IS) sqlManager->initSQLDB(user.uid);
  // Contacts without a photo are shown with a drawing. The merchant's database says which drawing belongs to whom.
  if (isNew) RandomImage::getInstance().restore();
  userInfoManager->saveSelfData(
      user.uid, loginData->account, loginData->password, loginState, field(QueryFields::USER_FIELD_NICK_NAME),
      field(QueryFields::USER_FIELD_PERSONAL_COMMENT), field(QueryFields::USER_FIELD_IS_HONEST_BROKER).toInt(),
      field(QueryFields::USER_FIELD_REAL_NAME));
  ReportLog::report(ReportLogData::LOGIN_INDUSTRY_ID, {"industryid"}, {QString::number(loginData->industryId.value())});
}

// Requests the cookie by which web services recognise the merchant. After a failure, PPUManager itself tries again.
void LoginManager::getCookie() {
  PPUManager& manager = PPUManager::getinstance();
  for (const char* type : {PPUManager::EVENT_PPU_SUCC, PPUManager::EVENT_PPU_FAIL})
    manager.addEventListener(type, listener(this, &LoginManager::onCookie));
  manager.createNewSingleton(loginData->account, loginData->password);
}

// Ends the wait for the cookie. If there is none, the login continues without it.
void LoginManager::onCookie(EventObject&) {
  for (const char* type : {PPUManager::EVENT_PPU_SUCC, PPUManager::EVENT_PPU_FAIL})
    PPUManager::getinstance().removeEventListener(type, listener(this, &LoginManager::onCookie));
  if (step_ == ASK_FOR_PROFILES) take(COOKIE);
}

// Requests the data that is still missing, all of it in parallel. A late answer to an earlier request is used, too.
void LoginManager::askForProfiles() {
  if (missing_ & COOKIE && retryNum == 0) getCookie();
  // The user's profile is missing here only after a reconnection. The app still has the former one, but the name may
  // have changed.
  if (missing_ & USER) askWhoThatIs();
  if (missing_ & MEMBERSHIP)
    vipBrokerManager->checkIsVip(attempt_->bound([this](const Outcome<GetVipInfoResp>& membership) {
      if (membership) takeMembership(*membership);
      take(MEMBERSHIP, membership);
    }));
  if (missing_ & RECRUITER)
    zpUserInfoManager->getZPUserVipInfo(
        attempt_->bound([this](const Outcome<Nothing>& profile) { take(RECRUITER, profile); }));
  goOn();
}

void LoginManager::takeMembership(const GetVipInfoResp& membership) {
  vipUserInfo->setUserServerInfo(membership.vipInfos);
  vipUserInfo->setUserServerCompany(membership.company);
  vipUserInfo->userServerInfos = membership.vipInfos;
  vipUserInfo->getVipType();
  broadcast(MEMBERSHIP_TOLD);
}

template <class Data>
void LoginManager::take(Part part, const Outcome<Data>& profile) {
  if (profile) return take(part);
  if (missing_ & part && !isSilence(profile.failure())) loginErrorPromptHandler("登录失败，请重试！");
}

void LoginManager::take(Part part) {
  missing_ &= ~part;
  retryNum = restarts_ = 0;
  goOn();
}

void LoginManager::goOn() {
  // A reconnection waits only for the cookie, since all other data is in memory. After the first time-out, it continues
  // without the cookie.
  const bool waits = isReconnection ? missing_ & COOKIE && retryNum == 0 : missing_ != 0;
  if (step_ == ASK_FOR_PROFILES && !waits) finish();
  if (step_ == NONE && !missing_) patience_.stop();
}

void LoginManager::finish() {
  // If the connection was lost during the last steps, start the login again.
  if (!IMSocket::socket().getConnected()) return breakHeavy->socketErrorHandler();
  step_ = NONE;
  missing_ &= ~COOKIE;  // a missing cookie is requested again when a web service needs it
  patience_.repeat(PROFILE_AGAIN_MS, [this] { askForProfiles(); });
  breakHeavy->startBreakListener();
  serverIPManager->loggedIn();
  const int industry = loginData->industryId;
  userInfo->status = loginState;
  userInfo->setIsOffline(false);
  userInfo->hasLoginView = false;
  UserinfoProxy::getInstance().updateHasLoginView(loginData->account, false);
  UserinfoProxy::getInstance().updateChooseIndustry(loginData->account, industry);
  ReportLog::report(ReportLogData::LOGIN_INDUSTRY_ID, {"industryid", "viptype"},
                    {QString::number(industry), QString::number(vipUserInfo->vipType)});
  userInfo->isInLogin = false;
  shown_.account = loginData->account.value();
  shown_.industryId = industry;
  const bool comesBack = bool(ViewNavigator::instance().getViewByClass<MainScreen>());
  if (!comesBack) {
    userInfoManager->saveSystemSetting(sqlManager->localuser_settingGet(userInfo->selfUid));
    broadcast(IMEvent::LOGIN_SET_DATA, loginData, false);
    broadcast(IMEvent::SHOW_MAININTERFACE);
  }
  // All listeners are ready now: deliver the notifications that have come since the login.
  IMSocket::setNotifyGate(true);
  // Stop if this login has opened the main screen. Also stop if one of these notifications has logged the merchant out,
  // which resets loginData.
  if (!comesBack || !loginData) return;
  broadcast(IMEvent::HIDE_LOGIN_VIEW);
  broadcast(IMEvent::USER_STATUS_CHANGE, loginState);
  broadcast(IMEvent::LOGIN_SET_DATA, loginData, true);
  broadcast(IMEvent::LOGIN_RECONNECT);
}

// --- Failures

void LoginManager::loginErrorPromptHandler(const QString& text) {
  // A reconnection shows no error: its failed step is repeated after the time-out.
  if (isReconnection) return;
  end();
  keepLive->stopKeepLive();
  breakHeavy->destroy();
  IMSocket::socket().closeSocket();
  AlertView::say(text);
  broadcast(IMEvent::LOGIN_FAIL);
}

}  // namespace velmora
