#pragma once

#include <QtCore/QList>
#include <functional>

#include "imsocket/SocketDataAgent.h"
#include "mvc/ResultCode.h"
#include "runtime/Clock.h"
#include "runtime/Owner.h"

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

// Has the server deliver what came while the user was away, a few at a time, to the listeners of its services. The
// request for a page is the receipt for the one before: the server forgets that one. So whoever could not keep what
// came must stop() before the pause is over.
class MsgGetOffLineDispose : public Owner {
 public:
  static constexpr int BATCH = 5;
  static constexpr int PAUSE_MS = 1000;

  // From the first page, in place of a fetch that runs. The callback hears at the end. GETOFFLINEMSGQUERY_FAIL.
  void getMsg(std::function<void(int code)> callback);
  // Nothing more is asked, and the callback hears nothing.
  void stop();
  bool running() const { return callback_ != nullptr; }

 private:
  void ask(const QString& startId, const QString& startTime);
  void onPage(const SocketDataAgent& agent);

  std::function<void(int code)> callback_;
  Timer pause_;
};

}  // namespace velmora
