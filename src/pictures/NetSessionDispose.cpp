/*
 * Requests the session through the caller's LineCalls, which passes the outcome to `reply`.
 */
#include "pictures/NetSessionDispose.h"

#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"

namespace velmora {

void NetSessionDispose::check(LineCalls& line, const Reply<UserGetSessionResp>& reply) {
  line.ask(IMSocket::user(), &IUser::getSession, UserGetSessionReq(), reply);
}

}  // namespace velmora
