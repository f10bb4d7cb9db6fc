#pragma once

#include "imsocket/friend/FriendItems.h"
#include "imsocket/msg/MsgItems.h"
#include "imsocket/user/ProfileItems.h"
#include "imsocket/user/SessionItems.h"
#include "model/Config.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Functions that send requests to the IM server about people and messages. Most of them take the caller's LineCalls,
// the object that sends requests over the IM connection.

// Gives a request the time-out and the retries of a login step: without an answer, it fails after some 40 seconds.
// Meant for data that the app loads by itself, such as the contacts. Do not use it for a change, since the request may
// be sent four times.
template <class Request>
Request repeated(Request request) {
  request.timeOut = Config::LOGIN_TIME_OUT * 1000;
  request.retryCount = 3;
  return request;
}

// Requests fields (QueryFields) of one user's profile.
struct UserDispose {
  static void check(LineCalls& line, const QString& uid, const QList<int>& fields, int queryType,
                    const Reply<UserQueryResp>& reply);
};

// Requests the versions of the user's contact lists.
struct TimeStampDispose {
  static void getTimeStamp(LineCalls& line, const Reply<UserGetTimeStampResp>& reply);
};

struct FriendTeamDispose {
  static void getFriendTeam(LineCalls& line, const Reply<FriendGetTeamResp>& reply);
};

struct FriendBlackDispose {
  static void getFriendBlack(LineCalls& line, const Reply<FriendGetblackResp>& reply);
};

// Requests one page of ten friends.
struct FriendDispose {
  static void getFriendList(LineCalls& line, const Reply<FriendGetListResp>& reply, int page);
};

// Fetches the messages and notices that have waited on the server, page by page. They reach the same listeners as live
// ones.
//
// If a page cannot be stored, call stop() at once. Otherwise the server would delete that page when the next one is
// requested, and its messages would be lost.
class MsgGetOffLineDispose {
 public:
  static constexpr int BATCH = 5;
  static constexpr int PAUSE_MS = 1000;
  static constexpr int PATIENCE_MS = 30'000;  // time-out for fetching one page, including the retries
  static constexpr int RETRIES = 2;           // how often a page is requested again, since an answer may be lost

  // Fetches all messages that wait on the server. Calls `reply` after the last page or a failure. If an earlier fetch
  // is still running, ends it without a reply.
  void getMsg(const Reply<Nothing>& reply);
  // Ends the fetch, without calling its reply.
  void stop();
  bool running() const { return reply_ != nullptr; }

 private:
  void ask(const QString& startId, const QString& startTime);
  void onPage(const Outcome<MsgGetOffLineResp>& page);

  Reply<Nothing> reply_;
  LineCalls line_;
  Timer pause_;
  // Whether to fetch the messages one by one, and without RETRIES. This is set after a page did not arrive, because its
  // messages may be too long together.
  bool singly_ = false;
};

}  // namespace velmora
