#include "contacts/Disposers.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/friend/IFriend.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/user/IUser.h"
#include "model/Config.h"

namespace velmora {
namespace {

SocketCallback answerTo(DisposeCallback callback, int failure) {
  return [callback = std::move(callback), failure](const SocketDataAgent& agent) {
    callback(agent.code == SocketErrorCode::SUCCESS ? int(APIErrorCode::SUCCESS) : failure, agent);
  };
}

}  // namespace

void UserDispose::check(const QString& uid, const QList<int>& fields, int queryType, DisposeCallback callback) {
  UserQueryReq request;
  request.timeOut = 2 * Config::LOGIN_TIME_OUT * 1000;  // the step of the login ends sooner, and decides what follows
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
  stop();
  callback_ = std::move(callback);
  ask("0", "0");
}

void MsgGetOffLineDispose::stop() {
  dropCallbacks();
  pause_.stop();
  callback_ = nullptr;
}

void MsgGetOffLineDispose::ask(const QString& startId, const QString& startTime) {
  MsgGetOffLineReq request;
  request.count = BATCH;
  request.startID = startId;
  request.startTime = startTime;
  IMSocket::msg().getOfflineMsg(request, {this, &MsgGetOffLineDispose::onPage});
}

void MsgGetOffLineDispose::onPage(const SocketDataAgent& agent) {
  const auto* const page = agent.as<MsgGetOffLineResp>();
  const bool failed = agent.code != SocketErrorCode::SUCCESS || !page;
  if (!failed && page->count > 0)
    return pause_.start(PAUSE_MS, [this, last = *page] { ask(last.lastMsgId, last.lastMsgTime); });
  std::exchange(callback_, nullptr)(failed ? APIErrorCode::GETOFFLINEMSGQUERY_FAIL : APIErrorCode::SUCCESS);
}

}  // namespace velmora
