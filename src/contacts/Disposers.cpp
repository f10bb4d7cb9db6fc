#include "contacts/Disposers.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/friend/IFriend.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/user/IUser.h"
#include "model/UserSession.h"
#include "runtime/Clock.h"

namespace velmora {
namespace {

SocketCallback answerTo(DisposeCallback callback, int failure) {
  return [callback = std::move(callback), failure](const SocketDataAgent& agent) {
    callback(agent.code == SocketErrorCode::SUCCESS ? int(APIErrorCode::SUCCESS) : failure, agent);
  };
}

void getOfflineMessages(const MsgGetOffLineReq& request, std::function<void(int)> callback) {
  const auto answer = [callback = std::move(callback)](const SocketDataAgent& agent) {
    const auto* const page = agent.as<MsgGetOffLineResp>();
    const bool failed = agent.code != SocketErrorCode::SUCCESS || !page;
    if (failed || page->count == 0) {
      if (callback) callback(failed ? APIErrorCode::GETOFFLINEMSGQUERY_FAIL : APIErrorCode::SUCCESS);
      return;
    }
    MsgGetOffLineReq next;
    next.count = MsgGetOffLineDispose::BATCH;
    next.startID = page->lastMsgId;
    next.startTime = page->lastMsgTime;
    callLater(MsgGetOffLineDispose::PAUSE_MS,
              UserSession::instance().bound([next, callback] { getOfflineMessages(next, callback); }));
  };
  IMSocket::msg().getOfflineMsg(request, answer);
}

}  // namespace

void UserDispose::check(const QString& uid, const QList<int>& fields, int queryType, DisposeCallback callback) {
  UserQueryReq request;
  request.users = {{.uid = uid}};
  request.fields = fields;
  request.queryType = queryType;
  IMSocket::user().query(request, answerTo(std::move(callback), APIErrorCode::USERQUERY_FAIL));
}

void TimeStampDispose::getTimeStamp(DisposeCallback callback) {
  IMSocket::user().getTimestamp({}, answerTo(std::move(callback), APIErrorCode::TIMESTAMPQUERY_FAIL));
}

void FriendTeamDispose::getFriendTeam(DisposeCallback callback) {
  IMSocket::friends().getTeam({}, answerTo(std::move(callback), APIErrorCode::FRIENDTEAMQUERY_FAIL));
}

void FriendBlackDispose::getFriendBlack(DisposeCallback callback) {
  IMSocket::friends().getBlack({}, answerTo(std::move(callback), APIErrorCode::FRIENDBLACKQUERY_FAIL));
}

void FriendDispose::getFriendList(DisposeCallback callback, int page) {
  FriendGetListReq request;
  request.page = page;
  IMSocket::friends().getList(request, answerTo(std::move(callback), APIErrorCode::FRIENDLISTQUERY_FAIL));
}

void MsgGetOffLineDispose::getMsg(std::function<void(int)> callback) {
  MsgGetOffLineReq first;
  first.count = BATCH;
  getOfflineMessages(first, std::move(callback));
}

}  // namespace velmora
