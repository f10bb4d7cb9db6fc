#include "imsocket/line/Control.h"
#include "imsocket/user/IUser.h"
#include "imsocket/user/UserUtil.h"

namespace velmora {

UserManage::UserManage()
    : IUser(CMD, {proto::user::CUserLoginReq::descriptor(), proto::user::CUserQueryReq::descriptor(),
                  proto::user::CBrokerParam::descriptor()}) {
  notifies<UserKickOutNotify>(USER_KICKOUT, "CUserKickoutNotifyReq", KICKOUT);
  notifies<UserSelfChangeNotify>(USER_SELF_CHANGENOTIFY, "CUserSelfChangeNotifyReq", SELF_CHANGENOTIFY);
}

void IUser::loginOut() {
  ServerReqBase item;
  item.timeOut = 3000;
  request("user", "loginOut", item, nullptr, nullptr, {}, HEADER_CMD_LOGOUT);
  clearEngine();
}

void UserManage::answered(SocketDataAgent& agent) {
  const auto* const login = agent.as<UserLoginResp>();
  // Ignore an answer without a uid. If it counted as a login, later requests would carry the uid of the former user.
  if (!login || login->uid.isEmpty()) return;
  // Set the uid even if the login was refused. Otherwise the requests that follow, such as getVcode(), would carry the
  // uid of the former user.
  Control::getInstance().uid = login->uid;
  if (agent.code == SocketErrorCode::SUCCESS) Control::getInstance().loggedIn();
}

// Splits a notification of changed fields into one event for each field. Skips the fields that are empty now.
bool UserManage::receive(const ReqContextItem& item) {
  if (item.callBack || item.subCmd != CHANGE_NOTIFY) return IUser::receive(item);
  const auto message = UserUtil::change_notify(item.response());
  if (!message || !message->has_from_uid()) return true;
  SocketDataAgent agent = agentOf(item);
  for (const auto& info : message->info_values()) {
    if (info.info_value().empty()) continue;
    agent.content = UserChangeNotify{QString::number(message->from_uid()), info.field(),
                                     profileValue(info.field(), QString::fromStdString(info.info_value()))};
    dispatch(USER_CHANGENOTIFY, agent);
  }
  return true;
}

}  // namespace velmora
