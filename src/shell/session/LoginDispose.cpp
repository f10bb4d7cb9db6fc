#include "shell/session/LoginDispose.h"

#include "imsocket/IMSocket.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/user/IUser.h"
#include "model/Config.h"
#include "model/Settings.h"

namespace velmora {

void LoginDispose::login(const UserLoginData& data, const Reply<UserLoginResp>& reply) {
  ICustomSocket& socket = IMSocket::socket();
  socket.init(data.clientType);
  reply_ = reply;
  socket.connect({data.serverIp, data.serverPort, Settings::instance().imKeyPart},
                 bound([this, data](const SocketDataAgent& agent) {
                   // Only the first report counts, since a failing connection may report several errors.
                   const auto answer = std::exchange(reply_, nullptr);
                   if (!answer) return;
                   if (agent.code == SocketErrorCode::SUCCESS) return sendLogin(data, answer);
                   answer(Failure{APIErrorCode::CONNECT_FAIL, {}, agent.code});
                 }));
}

void LoginDispose::sendLogin(const UserLoginData& data, const Reply<UserLoginResp>& reply) {
  UserLoginReq request;
  // Longer than the time-out of LoginManager, which repeats a login that gets no answer. If this request timed out
  // first, the login would fail instead.
  request.timeOut = 2 * Config::LOGIN_TIME_OUT * 1000;
  request.account = data.account;
  request.passwd = data.password;
  request.clientVersion = data.clientVersion;
  request.pcMac = data.pcCode;
  request.deviceToken = data.deviceToken;
  request.sessionTimeOut = data.sessionTimeOut;
  request.state = data.isInvisibleLogin;
  line_.ask<UserLoginResp>(IMSocket::user(), &IUser::login, request, [reply](const auto& session) {
    reply(session ? session : Failure{APIErrorCode::LOGIN_FAIL, {}, session.failure().serverCode});
  });
}

}  // namespace velmora
