#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/friend/IFriend.h"

namespace velmora {

// The client of the "friend" service. It keeps nothing but its listeners.
class FriendManage : public ServiceClient, public IFriend {
 public:
  static constexpr char CMD[] = "friend";

  void getBlack(const FriendGetBlackReq& req, const SocketCallback& callback, Args args) override;
  void setBlack(const FriendSetBlackReq& req, const SocketCallback& callback, Args args) override;
  void add(const FriendAddReq& req, const SocketCallback& callback, Args args) override;
  void addAck(const FriendAddAckReq& req, const SocketCallback& callback, Args args) override;
  void deleteFriend(const FriendDeleteReq& req, const SocketCallback& callback, Args args) override;
  void find(const FriendFindReq& req, const SocketCallback& callback, Args args) override;
  void getTeam(const FriendGetTeamReq& req, const SocketCallback& callback, Args args) override;
  void createTeam(const FriendCreateTeamReq& req, const SocketCallback& callback, Args args) override;
  void delTeam(const FriendDelTeamReq& req, const SocketCallback& callback, Args args) override;
  void mofifyTeam(const FriendMofifyTeamReq& req, const SocketCallback& callback, Args args) override;
  void setInfo(const FriendSetInfoReq& req, const SocketCallback& callback, Args args) override;
  void getList(const FriendGetListReq& req, const SocketCallback& callback, Args args) override;
  void queryOnline(const FriendQueryOnLineReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora
