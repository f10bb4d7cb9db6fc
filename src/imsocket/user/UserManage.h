#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/user/IUser.h"

namespace velmora {

// The client of the "user" service. It keeps nothing but its listeners.
class UserManage : public ServiceClient, public IUser {
 public:
  static constexpr char CMD[] = "user";

  void login(const UserLoginReq& req, const SocketCallback& callback, Args args) override;
  void loginOut() override;
  void getTimestamp(const UserGetTimerstampReq& req, const SocketCallback& callback, Args args) override;
  void query(const UserQueryReq& req, const SocketCallback& callback, Args args) override;
  void setInfo(const UserSetInfoReq& req, const SocketCallback& callback, Args args) override;
  void getSession(const UserGetSessionReq& req, const SocketCallback& callback, Args args) override;
  void kickoutOtherTerminal(const UserKickoutOtherTerminalReq& req, const SocketCallback& callback, Args args) override;
  void getVcode(const UserGetVcodeReq& req, const SocketCallback& callback, Args args) override;
  void passportLogin(const UserPassportLoginReq& req, const SocketCallback& callback, Args args) override;
  void httpRequest(const UserHttpRequestReq& req, const SocketCallback& callback, Args args) override;
  void quickConnect(const UserQuickConnectReq& req, const SocketCallback& callback, Args args) override;
  void addData(const UserAddDataReq& req, const SocketCallback& callback, Args args) override;
  void queryData(const UserQueryDataReq& req, const SocketCallback& callback, Args args) override;
  void modifyData(const UserModifyDataReq& req, const SocketCallback& callback, Args args) override;
  void delData(const UserDelDataReq& req, const SocketCallback& callback, Args args) override;
  void GetInfoAbstract(const GetInfoAbstractReq& req, const SocketCallback& callback, Args args) override;
  void getBrokerParam(const GetBrokerParamReq& req, const SocketCallback& callback, Args args) override;
  void setBrokerParam(const SetBrokerParamReq& req, const SocketCallback& callback, Args args) override;
  void getVipUserStat(const GetUserStateReq& req, const SocketCallback& callback, Args args) override;
  void getPostCount(const GetPostCountReq& req, const SocketCallback& callback, Args args) override;
  void reportCoordinate(const ReportCoordinateReq& req, const SocketCallback& callback, Args args) override;
  void sendPayResultAckReq(const PayREsultAckReq& req, const SocketCallback& callback, Args args) override;
  void customerRecommend(const CustomerPostInfoReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
  bool endsWithConnection(const std::string& subCmd) const override;

 private:
  void notified(const std::string& subCmd, const proto::CProtocolServerResp& envelope, SocketDataAgent& agent);
};

}  // namespace velmora
