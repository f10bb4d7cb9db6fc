#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/user/BrokerItems.h"
#include "imsocket/user/ProfileItems.h"
#include "imsocket/user/SessionItems.h"
#include "imsocket/user/UserCodes.h"

namespace velmora {

// The "user" service: the account, its session and the user's own data.
//
// Each operation sends its item; the callback hears at most once, with the server's code, or SEND_DATA_TIMEOUT. The
// content of the answer is the item whose name ends in Resp in place of Req, where there is one; args come back as they
// are. What the caller left null is not sent.
class IUser : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // What the server tells by itself: UserKickOutNotify, UserSelfChangeNotify, and a UserChangeNotify for each field.
  static constexpr char USER_KICKOUT[] = "user_kickout";
  static constexpr char USER_SELF_CHANGENOTIFY[] = "user_self_change_notify";
  static constexpr char USER_CHANGENOTIFY[] = "user_friend_change_notify";

  // A uid in the answer, whatever its code, is the uid of every later request.
  virtual void login(const UserLoginReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Says goodbye if there is a session, and drops every request in flight without a word. The connection stays open.
  virtual void loginOut() = 0;
  virtual void getTimestamp(const UserGetTimerstampReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void query(const UserQueryReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void setInfo(const UserSetInfoReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // A ticket for the picture server.
  virtual void getSession(const UserGetSessionReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void kickoutOtherTerminal(const UserKickoutOtherTerminalReq& req, const SocketCallback& callback,
                                    Args args = {}) = 0;
  // A fresh picture for a login that was answered with CLIENT_NEED_VCODE.
  virtual void getVcode(const UserGetVcodeReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // The cookie for the site's web services.
  virtual void passportLogin(const UserPassportLoginReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Has the IM server make an HTTP request.
  virtual void httpRequest(const UserHttpRequestReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Goes on with the session of an earlier connection; follows ICustomSocket::quickConnect().
  virtual void quickConnect(const UserQuickConnectReq& req, const SocketCallback& callback, Args args = {}) = 0;

  // Small records that the server keeps for a user or a group, one for each sub-type, id type and id.
  virtual void addData(const UserAddDataReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void queryData(const UserQueryDataReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void modifyData(const UserModifyDataReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void delData(const UserDelDataReq& req, const SocketCallback& callback, Args args = {}) = 0;

  virtual void GetInfoAbstract(const GetInfoAbstractReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void getBrokerParam(const GetBrokerParamReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // One set of conditions.
  virtual void setBrokerParam(const SetBrokerParamReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void getVipUserStat(const GetUserStateReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void getPostCount(const GetPostCountReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void reportCoordinate(const ReportCoordinateReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void sendPayResultAckReq(const PayREsultAckReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // The customers recommended for a post.
  virtual void customerRecommend(const CustomerPostInfoReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
