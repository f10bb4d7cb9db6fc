#pragma once

#include "friend/Friend.pb.h"
#include "friend/Lists.pb.h"
#include "imsocket/friend/FriendItems.h"

namespace velmora {

// Turns the messages of the "friend" service into the items that callers see.
class FriendUtil {
 public:
  static FriendAddResp add(const proto::friends::CFriendAddResp& message);
  static FriendDeleteResp _delete(const proto::friends::CFriendDeleteResp& message);
  static FriendFindResp find(const proto::friends::CFriendFindResp& message);
  // Without those that have no uid.
  static FriendGetListResp get_list(const proto::friends::CFriendGetListResp& message);
  static FriendGetblackResp get_black(const proto::friends::CFriendGetblackResp& message);
  static FriendCreateTeamResp create_team(const proto::friends::CFriendCreateTeamResp& message);
  static FriendGetTeamResp get_team(const proto::friends::CFriendGetTeamResp& message);
  static FriendQueryOnlineResp query_online(const proto::friends::CFriendQueryOnlineResp& message);

  // None from nobody.
  static std::optional<FriendAddNotify> add_notify(const proto::friends::CFriendAddNotifyReq& message);
  static std::optional<FriendAddAckNotify> add_ack_notify(const proto::friends::CFriendAddAckNotifyReq& message);
};

}  // namespace velmora
