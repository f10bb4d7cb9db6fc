/*
 * Sends requests about users, friends and waiting messages to the IM server and passes the answers
 * to the caller's reply. Most functions fill in one request and hand it to the given LineCalls.
 * The fetch of waiting messages is a loop instead: ask() requests a page, onPage() takes it and,
 * after a pause, asks again from that page's last message. An empty page ends the loop with
 * success, a missing one with a failure.
 */
#include "contacts/Disposers.h"

#include "imsocket/IMSocket.h"
#include "imsocket/friend/IFriend.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/user/IUser.h"

namespace velmora {

void UserDispose::check(LineCalls& line, const QString& uid, const QList<int>& fields, int queryType,
                        const Reply<UserQueryResp>& reply) {
  UserQueryReq request;
  // Wait for the answer twice as long as the login does. The login sends this request again after LOGIN_TIME_OUT, but a
  // late answer to the first one still counts.
  request.timeOut = 2 * Config::LOGIN_TIME_OUT * 1000;
  request.users = {{.uid = uid}};
  request.fields = fields;
  request.queryType = queryType;
  line.ask(IMSocket::user(), &IUser::query, request, reply);
}

void TimeStampDispose::getTimeStamp(LineCalls& line, const Reply<UserGetTimeStampResp>& reply) {
  line.ask(IMSocket::user(), &IUser::getTimestamp, repeated(UserGetTimerstampReq()), reply);
}

void FriendTeamDispose::getFriendTeam(LineCalls& line, const Reply<FriendGetTeamResp>& reply) {
  line.ask(IMSocket::friends(), &IFriend::getTeam, repeated(FriendGetTeamReq()), reply);
}

void FriendBlackDispose::getFriendBlack(LineCalls& line, const Reply<FriendGetblackResp>& reply) {
  line.ask(IMSocket::friends(), &IFriend::getBlack, repeated(FriendGetBlackReq()), reply);
}

void FriendDispose::getFriendList(LineCalls& line, const Reply<FriendGetListResp>& reply, int page) {
  FriendGetListReq request = repeated(FriendGetListReq());
  request.page = page;
  line.ask(IMSocket::friends(), &IFriend::getList, request, reply);
}

void MsgGetOffLineDispose::getMsg(const Reply<Nothing>& reply) {
  // Must come before `reply_` is set, because stop() clears it.
  stop();
  reply_ = reply;
  ask("0", "0");
}

void MsgGetOffLineDispose::stop() {
  line_.cancel();
  pause_.stop();
  reply_ = nullptr;
}

void MsgGetOffLineDispose::ask(const QString& startId, const QString& startTime) {
  MsgGetOffLineReq request;
  request.count = singly_ ? 1 : BATCH;
  request.retryCount = singly_ ? 0 : RETRIES;
  // PATIENCE_MS is shared among the attempts: a batch gets 30000 / (2 + 1) = 10000 ms for each of
  // three, a single message 30000 ms for its only one.
  request.timeOut = PATIENCE_MS / (request.retryCount + 1);
  request.startID = startId;
  request.startTime = startTime;
  line_.ask<MsgGetOffLineResp>(IMSocket::msg(), &IMsg::getOfflineMsg, request,
                               [this](const auto& page) { onPage(page); });
}

void MsgGetOffLineDispose::onPage(const Outcome<MsgGetOffLineResp>& page) {
  // The pause grows with the page: 1000 ms for a batch of five, 1000 / 5 = 200 ms for a single
  // message.
  if (page && page->count > 0)
    return pause_.start(singly_ ? PAUSE_MS / BATCH : PAUSE_MS,
                        [this, last = *page] { ask(last.lastMsgId, last.lastMsgTime); });
  // The mode outlasts this fetch: after a failure, the next getMsg() asks for single messages, and
  // once a fetch reaches its end, batches are used again.
  singly_ = !page;
  // `reply_` is emptied before the call, so running() is already false inside the reply, which may
  // start a new fetch.
  std::exchange(reply_, nullptr)(page ? Outcome<Nothing>(Nothing{}) : page.failure());
}

}  // namespace velmora
