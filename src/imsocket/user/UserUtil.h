#pragma once

#include "imsocket/client/Envelope.h"
#include "user/Broker.pb.h"
#include "user/Profile.pb.h"
#include "user/Session.pb.h"

namespace velmora {

// Functions that decode the messages of the "user" service from their envelopes.
class UserUtil {
 public:
  static constexpr auto login = decodeReply<proto::user::CUserLoginResp>;
  static constexpr auto query = decodeReply<proto::user::CUserQueryResp>;
  static constexpr auto set_info = plainReply;
  static constexpr auto change_notify = decodeNotify<proto::user::CUserNotifyReq>;
  static constexpr auto kickout = decodeNotify<proto::user::CUserKickoutNotifyReq>;
  static constexpr auto get_session = decodeReply<proto::user::CUserGetSessionResp>;
  static constexpr auto getVcode = decodeReply<proto::user::CUserGetVcodeResp>;
  static constexpr auto get_timestamp = decodeReply<proto::user::CUserGetTimeStampResp>;
  static constexpr auto self_change_notify = decodeNotify<proto::user::CUserSelfChangeNotifyReq>;
  static constexpr auto kickout_other_terminal = decodeReply<proto::user::CUserKickOtherTerminalResp>;
  static constexpr auto userQuickConnectResp = decodeReply<proto::user::CUserQuickConnectResp>;
  static constexpr auto userPassportLoginResp = decodeReply<proto::user::CUserPassportLoginResp>;
  static constexpr auto userHttpRequestResp = decodeReply<proto::user::CUserHttpRequestResp>;
  static constexpr auto userQueryDataResp = decodeReply<proto::user::CUserQueryDataResp>;
  static constexpr auto userGetInfoAbstractResp = decodeReply<proto::user::CGetInfoAbstractResp>;
  static constexpr auto userGetBrokerParamResp = decodeReply<proto::user::CGetBrokerParamResp>;
  static constexpr auto getUserVipState = decodeReply<proto::user::CGetUserStateResp>;
  static constexpr auto getPostCount = decodeReply<proto::user::CGetPostCountResp>;
  static constexpr auto customerRecommend = decodeReply<proto::user::CCustomerPostInfoResp>;
};

}  // namespace velmora
