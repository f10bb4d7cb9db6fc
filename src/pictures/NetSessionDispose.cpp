#include "pictures/NetSessionDispose.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/user/IUser.h"
#include "mvc/ResultCode.h"

namespace velmora {

void NetSessionDispose::check(Callback callback) {
  IMSocket::user().getSession({}, [callback = std::move(callback)](const SocketDataAgent& agent) {
    callback(agent.code == SocketErrorCode::SUCCESS ? APIErrorCode::SUCCESS : APIErrorCode::FAIL, agent);
  });
}

}  // namespace velmora
