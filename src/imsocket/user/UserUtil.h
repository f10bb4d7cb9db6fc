#pragma once

#include "imsocket/user/BrokerItems.h"
#include "imsocket/user/ProfileItems.h"
#include "imsocket/user/SessionItems.h"
#include "user/Broker.pb.h"
#include "user/Profile.pb.h"
#include "user/Session.pb.h"

namespace velmora {

// Turns the messages of the "user" service into the items that callers see.
class UserUtil {
 public:
  // The verification challenge counts with CLIENT_NEED_VCODE only.
  static UserLoginResp login(const proto::user::CUserLoginResp& message, int code);
  static UserGetSessionResp get_session(const proto::user::CUserGetSessionResp& message);
  static UserGetTimeStampResp get_timestamp(const proto::user::CUserGetTimeStampResp& message);
  static UserGetVcodeResp getVcode(const proto::user::CUserGetVcodeResp& message);
  static UserPassportLoginResp userPassportLoginResp(const proto::user::CUserPassportLoginResp& message);

  static UserQueryResp query(const proto::user::CUserQueryResp& message);
  static UserHttpRequestResp userHttpRequestResp(const proto::user::CUserHttpRequestResp& message);
  static UserQueryDataResp userQueryDataResp(const proto::user::CUserQueryDataResp& message);

  static GetInfoAbstractResp userGetInfoAbstractResp(const proto::user::CGetInfoAbstractResp& message);
  static GetBrokerParamResp userGetBrokerParamResp(const proto::user::CGetBrokerParamResp& message);
  static GetUserStateResp getUserVipState(const proto::user::CGetUserStateResp& message);
  static GetPostCountResp getPostCount(const proto::user::CGetPostCountResp& message);
  static CustomerPostInfoResp customerRecommend(const proto::user::CCustomerPostInfoResp& message);

  static UserKickOutNotify kickout(const proto::user::CUserKickoutNotifyReq& message);
  static UserSelfChangeNotify self_change_notify(const proto::user::CUserSelfChangeNotifyReq& message);
  // One for each field that has a value now; none without a user.
  static QList<UserChangeNotify> change_notify(const proto::user::CUserNotifyReq& message);
};

}  // namespace velmora
