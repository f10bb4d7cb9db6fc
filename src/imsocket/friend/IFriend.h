#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/friend/FriendItems.h"

namespace velmora {

// The "friend" service: the user's friends, their teams, the black list and friend requests.
class IFriend : public Service {
 public:
  // Events for addListener(). Their content is a FriendAddNotify or a FriendAddAckNotify.
  static constexpr char FRIEND_ADD_NOTIFY[] = "add_notify";
  static constexpr char FRIEND_ADD_ACK_NOTIFY[] = "add_ack_notify";

  static constexpr char BLACK_LIST[] = "get_black", BLACK_SET[] = "black", FRIEND_ADD[] = "add",
                        FRIEND_ADD_ACK[] = "add_ack", FRIEND_DELETE[] = "delete", FRIEND_FIND[] = "find",
                        FRIEND_LIST[] = "get_list", FRIEND_SET[] = "set", TEAM_CREATE[] = "create_team",
                        TEAM_DELETE[] = "del_team", TEAM_LIST[] = "get_team", TEAM_UPDATA[] = "modify_team",
                        QUERY_ONLINE[] = "query_online";

  Operation<FriendGetBlackReq, FriendGetblackResp> getBlack{this, BLACK_LIST, "CFriendGetblackReq",
                                                            "CFriendGetblackResp"};
  Operation<FriendSetBlackReq> setBlack{this, BLACK_SET, "CFriendblackReq"};
  Operation<FriendAddReq, FriendAddResp> add{this, FRIEND_ADD, "CFriendAddReq", "CFriendAddResp", RECEIPT};
  Operation<FriendAddAckReq> addAck{this, FRIEND_ADD_ACK, "CFriendAddAckReq"};
  Operation<FriendDeleteReq, FriendDeleteResp> deleteFriend{this, FRIEND_DELETE, "CFriendAddDeleteReq",
                                                            "CFriendDeleteResp", RECEIPT};
  Operation<FriendFindReq, FriendFindResp> find{this, FRIEND_FIND, "CFriendFindReq", "CFriendFindResp"};
  Operation<FriendGetTeamReq, FriendGetTeamResp> getTeam{this, TEAM_LIST, "CFriendGetTeamReq", "CFriendGetTeamResp"};
  Operation<FriendCreateTeamReq, FriendCreateTeamResp> createTeam{this, TEAM_CREATE, "CFriendCreateTeamReq",
                                                                  "CFriendCreateTeamResp", RECEIPT};
  Operation<FriendDelTeamReq> delTeam{this, TEAM_DELETE, "CFriendDelTeamReq"};
  Operation<FriendMofifyTeamReq> mofifyTeam{this, TEAM_UPDATA, "CFriendModifyTeamReq"};
  Operation<FriendSetInfoReq> setInfo{this, FRIEND_SET, "CFriendInfoSetReq"};
  Operation<FriendGetListReq, FriendGetListResp> getList{this, FRIEND_LIST, "CFriendGetListReq", "CFriendGetListResp"};
  // The answer has no content if no friend is online.
  Operation<FriendQueryOnLineReq, FriendQueryOnlineResp> queryOnline{this, QUERY_ONLINE, "CFriendQueryOnlineReq",
                                                                     "CFriendQueryOnlineResp"};

 protected:
  using Service::Service;
};

class FriendManage : public IFriend {
 public:
  static constexpr char CMD[] = "friend";

  FriendManage();
};

}  // namespace velmora
