#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/user/BrokerItems.h"
#include "imsocket/user/ProfileItems.h"
#include "imsocket/user/SessionItems.h"
#include "imsocket/user/UserCodes.h"

namespace velmora {

// The "user" service: the account, its session and the user's own data.
class IUser : public Service {
 public:
  // Events for addListener(). USER_KICKOUT carries a UserKickOutNotify, USER_SELF_CHANGENOTIFY a UserSelfChangeNotify.
  // USER_CHANGENOTIFY carries a UserChangeNotify, and is sent once for each changed field. Fields that were cleared are
  // left out.
  static constexpr char USER_KICKOUT[] = "user_kickout";
  static constexpr char USER_SELF_CHANGENOTIFY[] = "user_self_change_notify";
  static constexpr char USER_CHANGENOTIFY[] = "user_friend_change_notify";

  static constexpr char GETTIMESTAMP[] = "get_timestamp", QUERY[] = "query", SETINFO[] = "set_info",
                        GET_SESSION[] = "get_session", KICKOUT_OTHER_TERMINAL[] = "kickout_other_terminal",
                        GET_VCODE[] = "get_vcode", PASSPORT_LOGIN[] = "passport_login", HTTP_REQUEST[] = "http_request",
                        ADD_DATA[] = "add_data", QUERY_DATA[] = "query_data", MODIFY_DATA[] = "modify_data",
                        DEL_DATA[] = "del_data", GET_INFO_ABSTRACT[] = "get_info_abstract",
                        GET_BROKER_PARAM[] = "get_broker", SET_BROKER_PARAM[] = "set_broker",
                        GET_VIP_USER_STATE[] = "get_userstate", GET_POST_COUNT[] = "get_post_count",
                        REPORT_COORDINATE[] = "report_coordinate", PAY_RESULT_ACK[] = "pay_result_ack",
                        CUSTOMER_RECOMMEND[] = "customer_recommend", KICKOUT[] = "kickout",
                        CHANGE_NOTIFY[] = "change_notify", SELF_CHANGENOTIFY[] = "self_change_notify";

  // Logs in. If the answer has a uid, every later request is sent with it, even if the login was refused.
  Operation<UserLoginReq, UserLoginResp> login{this, "login", "CUserLoginReq", "CUserLoginResp", LOGIN};
  // Logs out if there is a session, and drops all requests in flight without calling back. The connection stays open.
  static void loginOut();
  Operation<UserGetTimerstampReq, UserGetTimeStampResp> getTimestamp{this, GETTIMESTAMP, "CUserGetTimeStampReq",
                                                                     "CUserGetTimeStampResp"};
  Operation<UserQueryReq, UserQueryResp> query{this, QUERY, "CUserQueryReq", "CUserQueryResp"};
  Operation<UserSetInfoReq> setInfo{this, SETINFO, "CUserSetInfoReq"};
  // Gets a ticket for the picture server.
  Operation<UserGetSessionReq, UserGetSessionResp> getSession{this, GET_SESSION, "CUserGetSessionReq",
                                                              "CUserGetSessionResp"};
  Operation<UserKickoutOtherTerminalReq> kickoutOtherTerminal{this, KICKOUT_OTHER_TERMINAL,
                                                              "CUserKickOtherTerminalReq"};
  // Gets a new verification picture, after a login was answered with CLIENT_NEED_VCODE.
  Operation<UserGetVcodeReq, UserGetVcodeResp> getVcode{this, GET_VCODE, "CUserGetVcodeReq", "CUserGetVcodeResp"};
  // Gets the cookie for the site's web services.
  Operation<UserPassportLoginReq, UserPassportLoginResp> passportLogin{this, PASSPORT_LOGIN, "CUserPassportLoginReq",
                                                                       "CUserPassportLoginResp"};
  // Has the IM server make an HTTP request.
  Operation<UserHttpRequestReq, UserHttpRequestResp> httpRequest{this, HTTP_REQUEST, "CUserHttpRequestReq",
                                                                 "CUserHttpRequestResp"};
  // Resumes the session of an earlier connection. Call it after ICustomSocket::quickConnect().
  Operation<UserQuickConnectReq> quickConnect{this, "quick_connect", "CUserQuickConnectReq", nullptr, QUICK_CONNECT};

  // Small records that the server keeps for a user or a group, one for each combination of sub-type, id type and id.
  Operation<UserAddDataReq> addData{this, ADD_DATA, "CUserAddDataReq"};
  Operation<UserQueryDataReq, UserQueryDataResp> queryData{this, QUERY_DATA, "CUserQueryDataReq", "CUserQueryDataResp"};
  Operation<UserModifyDataReq> modifyData{this, MODIFY_DATA, "CUserModifyDataReq"};
  Operation<UserDelDataReq> delData{this, DEL_DATA, "CUserDelDataReq"};

  Operation<GetInfoAbstractReq, GetInfoAbstractResp> GetInfoAbstract{this, GET_INFO_ABSTRACT, "CGetInfoAbstractReq",
                                                                     "CGetInfoAbstractResp"};
  Operation<GetBrokerParamReq, GetBrokerParamResp> getBrokerParam{this, GET_BROKER_PARAM, "CGetBrokerParamReq",
                                                                  "CGetBrokerParamResp"};
  // Replaces one of the broker's sets of conditions. Each set says which customers the site is to recommend to the
  // broker, by the area and the price that they look for.
  Operation<SetBrokerParamReq> setBrokerParam{this, SET_BROKER_PARAM, "CSetBrokerParamReq"};
  Operation<GetUserStateReq, GetUserStateResp> getVipUserStat{this, GET_VIP_USER_STATE, "CGetUserStateReq",
                                                              "CGetUserStateResp"};
  Operation<GetPostCountReq, GetPostCountResp> getPostCount{this, GET_POST_COUNT, "CGetPostCountReq",
                                                            "CGetPostCountResp"};
  Operation<ReportCoordinateReq> reportCoordinate{this, REPORT_COORDINATE, "CReportCoordinateReq"};
  Operation<PayREsultAckReq> sendPayResultAckReq{this, PAY_RESULT_ACK, "CPayREsultAckReq"};
  // Gets the customers recommended for a post.
  Operation<CustomerPostInfoReq, CustomerPostInfoResp> customerRecommend{
      this, CUSTOMER_RECOMMEND, "CCustomerPostInfoReq", "CCustomerPostInfoResp"};

 protected:
  using Service::Service;
};

class UserManage : public IUser {
 public:
  static constexpr char CMD[] = "user";

  UserManage();
  bool receive(const ReqContextItem& item) override;
  bool endsWithConnection(const std::string& subCmd) const override { return subCmd == KICKOUT; }

 protected:
  void answered(SocketDataAgent& agent) override;
};

}  // namespace velmora
