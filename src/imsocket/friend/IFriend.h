#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/friend/FriendItems.h"

namespace velmora {

// The "friend" service: the user's friends, their teams, the black list and friend requests.
//
// Each operation sends its item; the callback hears at most once, with the server's code, or SEND_DATA_TIMEOUT. A uid
// that is no number is not sent.
class IFriend : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // What listeners hear: FriendAddNotify and FriendAddAckNotify.
  static constexpr char FRIEND_ADD_NOTIFY[] = "add_notify";
  static constexpr char FRIEND_ADD_ACK_NOTIFY[] = "add_ack_notify";

  virtual void getBlack(const FriendGetBlackReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void setBlack(const FriendSetBlackReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void add(const FriendAddReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Answers somebody who asked. VAL_BLACKADD is not sent and not answered: setBlack() does that.
  virtual void addAck(const FriendAddAckReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void deleteFriend(const FriendDeleteReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // By account, or by key words of the nick name. Of another type, or without key words, it is not sent and not
  // answered.
  virtual void find(const FriendFindReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Without content when the user has no team.
  virtual void getTeam(const FriendGetTeamReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void createTeam(const FriendCreateTeamReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void delTeam(const FriendDelTeamReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void mofifyTeam(const FriendMofifyTeamReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void setInfo(const FriendSetInfoReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // One page of friends.
  virtual void getList(const FriendGetListReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Without content when nobody is online.
  virtual void queryOnline(const FriendQueryOnLineReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
