#include "imsocket/user/UserManage.h"

#include "imsocket/client/ReplyTable.h"
#include "imsocket/client/WireText.h"
#include "imsocket/line/SocketUtil.h"
#include "imsocket/user/UserUtil.h"

namespace velmora {
namespace {

using namespace proto::user;

constexpr char LOGIN[] = "login";
constexpr char LOGIN_OUT[] = "loginOut";
constexpr char GETTIMESTAMP[] = "get_timestamp";
constexpr char QUERY[] = "query";
constexpr char SETINFO[] = "set_info";
constexpr char GET_SESSION[] = "get_session";
constexpr char KICKOUT_OTHER_TERMINAL[] = "kickout_other_terminal";
constexpr char GET_VCODE[] = "get_vcode";
constexpr char PASSPORT_LOGIN[] = "passport_login";
constexpr char HTTP_REQUEST[] = "http_request";
constexpr char QUICK_CONNECT[] = "quick_connect";
constexpr char ADD_DATA[] = "add_data";
constexpr char QUERY_DATA[] = "query_data";
constexpr char MODIFY_DATA[] = "modify_data";
constexpr char DEL_DATA[] = "del_data";
constexpr char GET_INFO_ABSTRACT[] = "get_info_abstract";
constexpr char GET_BROKER_PARAM[] = "get_broker";
constexpr char SET_BROKER_PARAM[] = "set_broker";
constexpr char GET_VIP_USER_STATE[] = "get_userstate";
constexpr char GET_POST_COUNT[] = "get_post_count";
constexpr char REPORT_COORDINATE[] = "report_coordinate";
constexpr char PAY_RESULT_ACK[] = "pay_result_ack";
constexpr char CUSTOMER_RECOMMEND[] = "customer_recommend";

// What the server sends by itself.
constexpr char KICKOUT[] = "kickout";
constexpr char CHANGE_NOTIFY[] = "change_notify";
constexpr char SELF_CHANGENOTIFY[] = "self_change_notify";

constexpr quint32 LOGIN_OUT_MS = 3000;

const ReplyTable& replies() {
  static const ReplyTable table{
      {LOGIN, UserUtil::login},
      {GET_SESSION, UserUtil::get_session},
      {GETTIMESTAMP, UserUtil::get_timestamp},
      {QUERY, UserUtil::query},
      {GET_VCODE, UserUtil::getVcode},
      {PASSPORT_LOGIN, UserUtil::userPassportLoginResp},
      {HTTP_REQUEST, UserUtil::userHttpRequestResp},
      {QUERY_DATA, UserUtil::userQueryDataResp},
      {GET_INFO_ABSTRACT, UserUtil::userGetInfoAbstractResp},
      {GET_BROKER_PARAM, UserUtil::userGetBrokerParamResp},
      {GET_VIP_USER_STATE, UserUtil::getUserVipState},
      {GET_POST_COUNT, UserUtil::getPostCount},
      {CUSTOMER_RECOMMEND, UserUtil::customerRecommend},
  };
  return table;
}

void fill(CUserData& message, const UserData& item) {
  if (const auto id = SocketUtil::stringToUint64(item.id)) message.set_id(*id);
  message.set_idtype(item.idType);
  if (!item.value.isNull()) message.set_value(item.value.toStdString());
}

}  // namespace

void UserManage::login(const UserLoginReq& req, const SocketCallback& callback, Args args) {
  if (!req.detail.isNull()) Control::getInstance().sourceDetail = req.detail;
  auto message = std::make_shared<CUserLoginReq>();
  if (!req.account.isNull()) message->set_username(req.account.toStdString());
  if (!req.passwd.isNull()) message->set_passwd(req.passwd.toStdString());
  if (!req.cookie.isNull()) message->set_cookie(req.cookie.toStdString());
  if (!req.session.isNull()) message->set_session(bytesOfHex(req.session));
  if (!req.clientVersion.isNull()) message->set_client_version(req.clientVersion.toStdString());
  if (!req.pcMac.isNull()) message->set_pc_code(req.pcMac.toStdString());
  message->set_status(quint32(req.state));
  if (!req.deviceToken.isNull()) message->set_device_token(req.deviceToken.toStdString());
  if (req.sessionTimeOut != 0) message->set_session_timeout(req.sessionTimeOut);
  if (!req.vCodeInput.isNull()) message->set_vcode_ustring(req.vCodeInput.toStdString());
  if (!req.vCodeSession.isNull()) message->set_vcode_session(bytesOfHex(req.vCodeSession));
  request(CMD, LOGIN, req, message, callback, std::move(args), HEADER_CMD_LOGIN);
}

void UserManage::loginOut() {
  ServerReqBase item;
  item.timeOut = LOGIN_OUT_MS;
  request(CMD, LOGIN_OUT, item, nullptr, nullptr, {}, HEADER_CMD_LOGOUT);
  clearEngine();
}

void UserManage::getTimestamp(const UserGetTimerstampReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserGetTimeStampReq>();
  for (const int type : req.types) message->add_type(type);
  request(CMD, GETTIMESTAMP, req, message, callback, std::move(args));
}

void UserManage::query(const UserQueryReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserQueryReq>();
  for (const QueryUserInfo& user : req.users) {
    const auto uid = user.uid.isEmpty() ? std::nullopt : SocketUtil::stringToUint64(user.uid);
    if (!uid) continue;
    message->add_query_uids(*uid);
    message->add_query_uid_timestamp(user.timestamp);
  }
  for (const int field : req.fields) message->add_query_fields(quint32(field));
  message->set_query_type(quint32(req.queryType));
  request(CMD, QUERY, req, message, callback, std::move(args));
}

void UserManage::setInfo(const UserSetInfoReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserSetInfoReq>();
  for (const InfoValue& info : req.infos) {
    CInfoValue* const value = message->add_set_values();
    value->set_field(quint32(info.field));
    if (!info.value.isNull()) value->set_info_value(info.value.toStdString());
    if (!info.oldValue.isNull()) value->set_old_info_value(info.oldValue.toStdString());
  }
  request(CMD, SETINFO, req, message, callback, std::move(args));
}

void UserManage::getSession(const UserGetSessionReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_SESSION, req, std::make_shared<CUserGetSessionReq>(), callback, std::move(args));
}

void UserManage::kickoutOtherTerminal(const UserKickoutOtherTerminalReq& req, const SocketCallback& callback,
                                      Args args) {
  auto message = std::make_shared<CUserKickOtherTerminalReq>();
  message->set_kick_source_type(req.sourceType);
  request(CMD, KICKOUT_OTHER_TERMINAL, req, message, callback, std::move(args));
}

void UserManage::getVcode(const UserGetVcodeReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_VCODE, req, std::make_shared<CUserGetVcodeReq>(), callback, std::move(args));
}

void UserManage::passportLogin(const UserPassportLoginReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserPassportLoginReq>();
  if (!req.username.isNull()) message->set_username(req.username.toStdString());
  if (!req.passwd.isNull()) message->set_passwd(req.passwd.toStdString());
  request(CMD, PASSPORT_LOGIN, req, message, callback, std::move(args));
}

void UserManage::httpRequest(const UserHttpRequestReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserHttpRequestReq>();
  if (!req.cookie.isNull()) message->set_cookie(req.cookie.toStdString());
  if (!req.url.isNull()) message->set_url(req.url.toStdString());
  message->set_method(req.method);
  for (const QString& parameter : req.postparam) message->add_postparam(parameter.toStdString());
  request(CMD, HTTP_REQUEST, req, message, callback, std::move(args));
}

void UserManage::quickConnect(const UserQuickConnectReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserQuickConnectReq>();
  message->set_status(quint32(req.status));
  if (!req.deviceToken.isNull()) message->set_device_token(req.deviceToken.toStdString());
  if (const QByteArray key = Control::getInstance().getEncryptKey(); !key.isEmpty())
    message->set_encrypted_key(key.toStdString());
  request(CMD, QUICK_CONNECT, req, message, callback, std::move(args), HEADER_CMD_QUICK_CONNECT, false);
}

void UserManage::addData(const UserAddDataReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserAddDataReq>();
  message->set_subtype(req.subType);
  if (req.userData) fill(*message->mutable_user_data(), *req.userData);
  request(CMD, ADD_DATA, req, message, callback, std::move(args));
}

void UserManage::queryData(const UserQueryDataReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserQueryDataReq>();
  message->set_idtype(req.idType);
  message->set_subtype(req.subType);
  for (const QString& text : req.id)
    if (const auto id = SocketUtil::stringToUint64(text)) message->add_id(*id);
  request(CMD, QUERY_DATA, req, message, callback, std::move(args));
}

void UserManage::modifyData(const UserModifyDataReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserModifyDataReq>();
  message->set_subtype(req.subType);
  if (req.userData) fill(*message->mutable_user_data(), *req.userData);
  request(CMD, MODIFY_DATA, req, message, callback, std::move(args));
}

void UserManage::delData(const UserDelDataReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CUserDelDataReq>();
  if (const auto id = SocketUtil::stringToUint64(req.id)) message->set_id(*id);
  message->set_idtype(req.idType);
  message->set_subtype(req.subType);
  request(CMD, DEL_DATA, req, message, callback, std::move(args));
}

void UserManage::GetInfoAbstract(const GetInfoAbstractReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CGetInfoAbstractReq>();
  if (const auto id = SocketUtil::stringToUint64(req.infoid)) message->set_infoid(*id);
  request(CMD, GET_INFO_ABSTRACT, req, message, callback, std::move(args));
}

void UserManage::getBrokerParam(const GetBrokerParamReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_BROKER_PARAM, req, std::make_shared<CGetBrokerParamReq>(), callback, std::move(args));
}

void UserManage::setBrokerParam(const SetBrokerParamReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CSetBrokerParamReq>();
  message->set_oldcityid(quint32(req.oldcityid));
  message->set_oldareaid(quint32(req.oldareaid));
  message->set_oldbizid(quint32(req.oldbizid));
  message->set_newcityid(quint32(req.newcityid));
  message->set_newareaid(quint32(req.newareaid));
  message->set_newbizid(quint32(req.newbizid));
  if (!req.newbusinessname.isNull()) message->set_newbusinessname(req.newbusinessname.toStdString());
  message->set_pricemin(quint32(req.pricemin));
  message->set_pricemax(quint32(req.pricemax));
  message->set_usertype(req.usertype);
  message->set_isvip(req.isvip);
  request(CMD, SET_BROKER_PARAM, req, message, callback, std::move(args));
}

void UserManage::getVipUserStat(const GetUserStateReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_VIP_USER_STATE, req, std::make_shared<CGetUserStateReq>(), callback, std::move(args));
}

void UserManage::getPostCount(const GetPostCountReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CGetPostCountReq>();
  for (const quint32 category : req.cateId) message->add_cateid(category);
  request(CMD, GET_POST_COUNT, req, message, callback, std::move(args));
}

void UserManage::reportCoordinate(const ReportCoordinateReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CReportCoordinateReq>();
  message->set_bd_lat(req.bd_lat);
  message->set_bd_lon(req.bd_lon);
  message->set_gg_lat(req.gg_lat);
  message->set_gg_lon(req.gg_lon);
  for (const quint32 category : req.userType) message->add_usertype(category);
  request(CMD, REPORT_COORDINATE, req, message, callback, std::move(args));
}

void UserManage::sendPayResultAckReq(const PayREsultAckReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CPayREsultAckReq>();
  if (!req.data.isNull()) message->set_data(req.data.toStdString());
  request(CMD, PAY_RESULT_ACK, req, message, callback, std::move(args));
}

void UserManage::customerRecommend(const CustomerPostInfoReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CCustomerPostInfoReq>();
  if (const auto id = SocketUtil::stringToUint64(req.infoid)) message->set_infoid(*id);
  request(CMD, CUSTOMER_RECOMMEND, req, message, callback, std::move(args));
}

bool UserManage::endsWithConnection(const std::string& subCmd) const {
  return subCmd == KICKOUT;
}

bool UserManage::receive(const ReqContextItem& item) {
  const proto::CProtocolServerResp& envelope = item.response();
  SocketDataAgent agent;
  agent.code = int(envelope.code());
  agent.type = item.dataType;
  agent.args = item.args;
  if (!replies().read(item.subCmd, envelope, agent.content)) return false;
  // Also from a refusal: the server knows best who we are.
  if (const auto* login = agent.as<UserLoginResp>(); login && !login->uid.isNull())
    Control::getInstance().uid = login->uid;
  if (item.callBack)
    item.callBack(agent);
  else
    notified(item.subCmd, envelope, agent);
  return true;
}

void UserManage::notified(const std::string& subCmd, const proto::CProtocolServerResp& envelope,
                          SocketDataAgent& agent) {
  if (subCmd == KICKOUT) {
    const auto message = decodeNotify<CUserKickoutNotifyReq>(envelope);
    if (!message) return;
    agent.content = UserUtil::kickout(*message);
    dispatch(USER_KICKOUT, agent);
  } else if (subCmd == SELF_CHANGENOTIFY) {
    const auto message = decodeNotify<CUserSelfChangeNotifyReq>(envelope);
    if (!message) return;
    agent.content = UserUtil::self_change_notify(*message);
    dispatch(USER_SELF_CHANGENOTIFY, agent);
  } else if (subCmd == CHANGE_NOTIFY) {
    const auto message = decodeNotify<CUserNotifyReq>(envelope);
    if (!message) return;
    for (const UserChangeNotify& change : UserUtil::change_notify(*message)) {
      agent.content = change;
      dispatch(USER_CHANGENOTIFY, agent);
    }
  }
}

}  // namespace velmora
