#pragma once

#include <QtCore/QList>
#include <functional>

#include "imsocket/SocketDataAgent.h"
#include "mvc/ResultCode.h"

namespace velmora {

// Single requests to the IM server about people and messages. The callback hears once: APIErrorCode::SUCCESS or the
// failure of that request, and the answer as it came. Nothing answers while there is no session with the IM server.
using DisposeCallback = std::function<void(int code, const SocketDataAgent& agent)>;

// Fields (QueryFields) of one user's profile. USERQUERY_FAIL.
struct UserDispose {
  static void check(const QString& uid, const QList<int>& fields, int queryType, DisposeCallback callback);
};

// The versions of the user's lists. TIMESTAMPQUERY_FAIL.
struct TimeStampDispose {
  static void getTimeStamp(DisposeCallback callback);
};

// FRIENDTEAMQUERY_FAIL.
struct FriendTeamDispose {
  static void getFriendTeam(DisposeCallback callback);
};

// FRIENDBLACKQUERY_FAIL.
struct FriendBlackDispose {
  static void getFriendBlack(DisposeCallback callback);
};

// One page of ten friends. FRIENDLISTQUERY_FAIL.
struct FriendDispose {
  static void getFriendList(DisposeCallback callback, int page = 0);
};

// Has the server deliver what came while the user was away, a few at a time, to the listeners of the "msg" service. The
// callback hears at the end. GETOFFLINEMSGQUERY_FAIL.
struct MsgGetOffLineDispose {
  static constexpr int BATCH = 5;
  static constexpr int PAUSE_MS = 1000;

  static void getMsg(std::function<void(int code)> callback = {});
};

}  // namespace velmora
