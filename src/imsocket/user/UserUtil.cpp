#include "imsocket/user/UserUtil.h"

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/WireText.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

// What somebody says of himself stays in memory with him.
QString saidOf(bool present, const std::string& value) {
  return limits::cut(textOf(present, value), limits::TEXT_LENGTH);
}

}  // namespace

using namespace proto::user;

UserLoginResp UserUtil::login(const CUserLoginResp& message, int code) {
  UserLoginResp item;
  item.uid = idOf(message.has_uid(), message.uid());
  item.session = hexOf(message.has_session(), message.session());
  item.userName = textOf(message.has_username(), message.username());
  item.pcCode = textOf(message.has_pc_code(), message.pc_code());
  if (code == RespErrorCodes::CLIENT_NEED_VCODE) {
    item.vCodeImage = bytesOf(message.has_vcode_pic(), message.vcode_pic());
    item.vCodeSession = hexOf(message.has_vcode_session(), message.vcode_session());
  }
  return item;
}

UserGetSessionResp UserUtil::get_session(const CUserGetSessionResp& message) {
  return {bytesOf(message.has_session(), message.session())};
}

UserGetTimeStampResp UserUtil::get_timestamp(const CUserGetTimeStampResp& message) {
  UserGetTimeStampResp item;
  for (const auto& info : message.timestamp_infos()) item.timestamp[info.type()] = info.value();
  return item;
}

UserGetVcodeResp UserUtil::getVcode(const CUserGetVcodeResp& message) {
  return {hexOf(message.has_session(), message.session()), bytesOf(message.has_vcode_pic(), message.vcode_pic())};
}

UserPassportLoginResp UserUtil::userPassportLoginResp(const CUserPassportLoginResp& message) {
  QStringDecoder utf8(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
  const QString cookie = utf8(bytesOf(message.has_cookie(), message.cookie()));
  UserPassportLoginResp item;
  item.uid = idOf(message.has_uid(), message.uid());
  if (message.has_cookie() && !utf8.hasError()) item.cookie = cookie.isNull() ? QString("") : cookie;
  item.resp_data = textOf(message.has_resp_data(), message.resp_data());
  return item;
}

UserQueryResp UserUtil::query(const CUserQueryResp& message) {
  UserQueryResp item;
  for (const auto& result : message.user_results()) {
    QueryUserInfo info;
    info.uid = idOf(result.has_uid(), result.uid());
    info.timestamp = result.uid_timestamp();
    for (const auto& field : result.field_results())
      info.infos[int(field.field())] = saidOf(field.has_info_value(), field.info_value());
    item.infos.append(info);
  }
  return item;
}

UserHttpRequestResp UserUtil::userHttpRequestResp(const CUserHttpRequestResp& message) {
  return {textOf(message.has_data(), message.data())};
}

UserQueryDataResp UserUtil::userQueryDataResp(const CUserQueryDataResp& message) {
  UserQueryDataResp item;
  for (const auto& data : message.user_data())
    item.userData.append({idOf(data.has_id(), data.id()), data.idtype(), textOf(data.has_value(), data.value())});
  return item;
}

GetInfoAbstractResp UserUtil::userGetInfoAbstractResp(const CGetInfoAbstractResp& message) {
  return {{}, textOf(message.has_data(), message.data())};
}

GetBrokerParamResp UserUtil::userGetBrokerParamResp(const CGetBrokerParamResp& message) {
  GetBrokerParamResp item;
  for (const auto& set : message.cond_data()) {
    BrokerParam param;
    param.userid = idOf(set.has_userid(), set.userid());
    param.usertype = set.usertype();
    param.cityid = int(set.cityid());
    param.areaid = int(set.areaid());
    param.bizid = int(set.bizid());
    param.businessname = textOf(set.has_businessname(), set.businessname());
    param.pricemin = int(set.pricemin());
    param.pricemax = int(set.pricemax());
    param.isVip = set.isvip();
    param.filtertime = set.filtertime();
    item.cond_data.append(param);
  }
  return item;
}

GetUserStateResp UserUtil::getUserVipState(const CGetUserStateResp& message) {
  GetUserStateResp item;
  item.vipstate = message.vipstate();
  item.brokerstate = message.brokerstate();
  item.remaincounts = int(message.remaincounts());
  item.maxcounts = int(message.maxcounts());
  item.timestep = int(message.timestep());
  item.timestamp = idOf(message.has_timestamp(), message.timestamp());
  return item;
}

GetPostCountResp UserUtil::getPostCount(const CGetPostCountResp& message) {
  return {{}, int(message.count())};
}

CustomerPostInfoResp UserUtil::customerRecommend(const CCustomerPostInfoResp& message) {
  CustomerPostInfoResp item;
  for (const auto& info : message.infos()) item.infos.append({idOf(info.has_uid(), info.uid()), info.resptime()});
  return item;
}

UserKickOutNotify UserUtil::kickout(const CUserKickoutNotifyReq& message) {
  return {int(message.from_source_type()), int(message.reason())};
}

UserSelfChangeNotify UserUtil::self_change_notify(const CUserSelfChangeNotifyReq& message) {
  UserSelfChangeNotify item{message.from_source_type(), {}};
  for (const auto& info : message.info_values())
    item.infos.append({int(info.field()), textOf(info.has_info_value(), info.info_value()), {}});
  return item;
}

QList<UserChangeNotify> UserUtil::change_notify(const CUserNotifyReq& message) {
  QList<UserChangeNotify> items;
  if (!message.has_from_uid()) return items;
  for (const auto& info : message.info_values())
    if (!info.info_value().empty())
      items.append({idOf(true, message.from_uid()), info.field(), saidOf(true, info.info_value())});
  return items;
}

}  // namespace velmora
