#include "services/calls/LineCalls.h"

#include "imsocket/IMSocket.h"
#include "services/passport/PPUManager.h"

namespace velmora {

bool LineCalls::isLineUp(bool logsIn) {
  return logsIn ? IMSocket::socket().getConnected() : IMSocket::isLoggedIn();
}

Failure LineCalls::failureOf(int socketCode) {
  // An answer that reports a success but lacks its content is a failure, too.
  if (socketCode == SocketErrorCode::SUCCESS) return {ResultCode::FAIL_SERVER};
  const bool isLate = socketCode == SocketErrorCode::SEND_DATA_TIMEOUT;
  return {isLate ? ResultCode::TIMEOUT : ResultCode::FAIL_SERVER, {}, socketCode};
}

QString LineCalls::textOf(Cookie cookie) {
  if (cookie == Cookie::NONE || !isLineUp()) return {};
  PPUManager& passport = PPUManager::getinstance();
  if (cookie == Cookie::REFRESHING) return passport.ppuValue();
  return passport.ppu.isNull() ? "" : passport.ppu;  // a null text would not be sent
}

Failure LineCalls::withCookie(Cookie cookie, const QString& shown, const Failure& failure) {
  if (cookie == Cookie::NONE || failure.serverCode != RespErrorCodes::CLIENT_OP_NOT_PERMIT) return failure;
  PPUManager& passport = PPUManager::getinstance();
  if (passport.ppu == shown) passport.replaceCookie({});
  return {ResultCode::FAIL_RECONNECT};
}

}  // namespace velmora
