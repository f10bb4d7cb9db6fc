#pragma once

#include "friend/Friend.pb.h"
#include "friend/Lists.pb.h"
#include "imsocket/client/Envelope.h"

namespace velmora {

// Functions that decode the messages of the "friend" service from their envelopes.
class FriendUtil {
 public:
  static constexpr auto add = decodeReply<proto::friends::CFriendAddResp>;
  static constexpr auto add_ack = plainReply;
  static constexpr auto _delete = decodeReply<proto::friends::CFriendDeleteResp>;
  static constexpr auto find = decodeReply<proto::friends::CFriendFindResp>;
  static constexpr auto get_list = decodeReply<proto::friends::CFriendGetListResp>;
  static constexpr auto get_black = decodeReply<proto::friends::CFriendGetblackResp>;
  static constexpr auto black = plainReply;
  static constexpr auto get_team = decodeReply<proto::friends::CFriendGetTeamResp>;
  static constexpr auto create_team = decodeReply<proto::friends::CFriendCreateTeamResp>;
  static constexpr auto del_team = plainReply;
  static constexpr auto mofify_team = plainReply;
  static constexpr auto set = plainReply;
  static constexpr auto query_online = decodeReply<proto::friends::CFriendQueryOnlineResp>;
  static constexpr auto add_notify = decodeNotify<proto::friends::CFriendAddNotifyReq>;
  static constexpr auto add_ack_notify = decodeNotify<proto::friends::CFriendAddAckNotifyReq>;
  static constexpr auto change_notify = decodeNotify<proto::friends::CFriendChangeNotifyReq>;
};

}  // namespace velmora
