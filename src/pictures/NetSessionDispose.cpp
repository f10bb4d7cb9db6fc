#include "pictures/NetSessionDispose.h"

#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"

namespace velmora {

void NetSessionDispose::check(LineCalls& line, const Reply<UserGetSessionResp>& reply) {
  UserGetSessionReq request;
  request.timeOut = LineCalls::READ_MS;
  line.ask(IMSocket::user(), &IUser::getSession, request, reply);
}

}  // namespace velmora
