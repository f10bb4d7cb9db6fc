#pragma once

#include "imsocket/friend/FriendItems.h"
#include "imsocket/msg/MsgItems.h"
#include "imsocket/user/ProfileItems.h"
#include "imsocket/user/SessionItems.h"
#include "model/Config.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Single requests to the IM server about people and messages, over the line of whoever asks.

// Nobody taps for his contacts: they are asked for as patiently as a step of the login.
template <class Request>
Request repeated(Request request) {
  request.timeOut = Config::LOGIN_TIME_OUT * 1000;
  request.retryCount = 3;
  return request;
}

// Fields (QueryFields) of one user's profile.
struct UserDispose {
  static void check(LineCalls& line, const QString& uid, const QList<int>& fields, int queryType,
                    const Reply<UserQueryResp>& reply);
};

// The versions of the user's lists.
struct TimeStampDispose {
  static void getTimeStamp(LineCalls& line, const Reply<UserGetTimeStampResp>& reply);
};

struct FriendTeamDispose {
  static void getFriendTeam(LineCalls& line, const Reply<FriendGetTeamResp>& reply);
};

struct FriendBlackDispose {
  static void getFriendBlack(LineCalls& line, const Reply<FriendGetblackResp>& reply);
};

// One page of ten friends.
struct FriendDispose {
  static void getFriendList(LineCalls& line, const Reply<FriendGetListResp>& reply, int page);
};

// Has the server deliver what came while the user was away, a few at a time, to the listeners of its services. The
// request for a page is the receipt for the one before: the server forgets that one. So whoever could not keep what
// came must stop() before the pause is over.
class MsgGetOffLineDispose {
 public:
  static constexpr int BATCH = 5;
  static constexpr int PAUSE_MS = 1000;
  static constexpr int PATIENCE_MS = 30'000;  // for a page, or for a message that is all of its page
  static constexpr int RETRIES = 2;           // meanwhile: an answer may be lost

  // From the first page, in place of a fetch that runs. It answers at the end.
  void getMsg(const Reply<Nothing>& reply);
  // Nothing more is asked, and no answer comes.
  void stop();
  bool running() const { return reply_ != nullptr; }

 private:
  void ask(const QString& startId, const QString& startTime);
  void onPage(const Outcome<MsgGetOffLineResp>& page);

  Reply<Nothing> reply_;
  LineCalls line_;
  Timer pause_;
  // A page did not come. Somebody may have sent messages that are too long together, and the server gives the same page
  // until it was received; so the rest comes one by one, no slower than before.
  bool singly_ = false;
};

}  // namespace velmora
