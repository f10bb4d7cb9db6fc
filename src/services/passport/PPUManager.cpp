/*
 * Keeps one passport cookie up to date. createNewSingleton() stores the login, updataPPU() sends
 * it, and onReply() repeats the request, gives up through fail(), or lets take() store the result.
 * isAsking_ allows one request at a time, so callers may ask for the cookie as often as they like.
 */
#include "services/passport/PPUManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "model/Config.h"
#include "runtime/Guard.h"
#include "ui/alerts/Hints.h"
#include "utils/Json.h"

namespace velmora {
namespace {

constexpr int ATTEMPTS = 3;

}  // namespace

PPUManager& PPUManager::getinstance() {
  // Never destroyed: the last web calls of the process may still need the cookie.
  static auto& manager = *new std::shared_ptr<PPUManager>(std::make_shared<PPUManager>());
  return *manager;
}

PPUManager::PPUManager() {
  // The timer runs from the start, but does nothing before a login or after forget(), which clears
  // the name.
  refresh_.repeat(REFRESH_MS, [this] {
    if (!username_.isEmpty()) updataPPU();
  });
}

void PPUManager::createNewSingleton(const QString& account, const QString& password) {
  if (account.isEmpty() || password.isEmpty()) throw Error("第一次初始化，用户名等信息不能为空");
  // With the same account, the old cookie stays usable until the new answer comes.
  if (account != username_) forget();
  // Ignore the answer to a request for an earlier login.
  line_.cancel();
  // The cancelled request will not reset this flag, and updataPPU() would return at once if it
  // stayed set.
  isAsking_ = false;
  username_ = account;
  password_ = password;
  errorCount_ = 0;
  updataPPU();
}

bool PPUManager::hasCookie() const {
  return isGetPPUSuccess && !ppu.isEmpty() && !ppu.contains("PPU=\"\"");
}

void PPUManager::replaceCookie(const QString& cookie) {
  ppu = cookie;
  if (!hasCookie()) updataPPU();
}

QString PPUManager::ppuValue() {
  if (!hasCookie()) {
    // Copy the reason first, since updataPPU() may replace it. The warning tells why the last
    // request failed, not how the new one will end.
    const QString message = PPUERRORMESSAGE;
    updataPPU();
    if (!message.isEmpty()) showWarning(message);
  }
  return ppu.isEmpty() ? QString() : ppu;
}

void PPUManager::forget() {
  line_.cancel();
  isAsking_ = false;
  for (QString* text : {&ppu, &PPUERRORMESSAGE, &serverMsg, &username_, &password_}) text->clear();
  isGetPPUSuccess = false;
}

void PPUManager::updataPPU() {
  if (isAsking_) return;
  if (username_.isEmpty() || password_.isEmpty()) return fail("数据有误，获取PPU失败。");
  isAsking_ = true;
  UserPassportLoginReq request;
  request.timeOut = Config::LOGIN_TIME_OUT * 1000;
  request.username = username_;
  request.passwd = password_;
  line_.ask<UserPassportLoginResp>(IMSocket::user(), &IUser::passportLogin, request,
                                   [this](const auto& reply) { onReply(reply); });
}

void PPUManager::onReply(const Outcome<UserPassportLoginResp>& reply) {
  // Must come before the retry below: updataPPU() sends nothing while the flag is set.
  isAsking_ = false;
  // Do not try again without a connection. The next login requests the cookie, as does the next call that needs it.
  if (!reply && reply.failure().code == ResultCode::FAIL_OFFLINE) return;
  if (!reply && reply.failure().serverCode) {
    PPUERRORMESSAGE = Config::SERVER_FAIL_TEXT;
    ppu.clear();
    // The first and second failure lead to another request; the third makes the count 3 and gives
    // up.
    if (++errorCount_ < ATTEMPTS) return updataPPU();
    return fail("数据获取失败！已与服务器断开连接，请重新登录");
  }
  errorCount_ = 0;
  // A failure of another kind gives an empty Json, which is no object. So past the next check
  // there is a reply, and its cookie may be read.
  const Json data = reply ? Json::parse(reply->resp_data) : Json();
  if (!data.isObject()) return fail("获取PPU失败");
  take(data["code"].text(), data["errorMsg"].text(), reply->cookie);
}

void PPUManager::take(const QString& code, const QString& message, const QString& cookie) {
  isGetPPUSuccess = code == "0";
  if (isGetPPUSuccess) {
    // May be empty despite the code "0". hasCookie() is false then, and the next ppuValue() asks
    // again.
    ppu = cookieText(cookie);
    PPUERRORMESSAGE.clear();
    dispatchEvent(EventObject(COMPLETE));
  } else if (code == "9") {
    serverMsg = message;
    PPUERRORMESSAGE = "您的账号存在风险，请到Orvane网站修改密码后重新登录";
  } else if (code == "11") {
    serverMsg = message;
    PPUERRORMESSAGE = "请先回填您的认证手机确认码才能继续操作";
  } else {
    PPUERRORMESSAGE = message;
  }
  dispatchEvent(EventObject(EVENT_PPU_SUCC));
}

// Clearing ppu is enough to make hasCookie() false, whatever isGetPPUSuccess says.
void PPUManager::fail(const QString& message) {
  ppu.clear();
  PPUERRORMESSAGE = message;
  dispatchEvent(EventObject(EVENT_PPU_FAIL));
}

// For example, PPU="ab"; Version=1 has "Version" at 10, so the 8 characters PPU="ab" are returned.
// Without "Version" after "PPU", the result is empty.
QString PPUManager::cookieText(const QString& cookie) {
  // Leave out the separator of two characters before "Version".
  const qsizetype begin = cookie.indexOf("PPU");
  const qsizetype end = begin < 0 ? -1 : cookie.indexOf("Version", begin);
  return end < 0 ? QString() : cookie.mid(begin, end - begin - 2);
}

}  // namespace velmora
