#include "imsocket/friend/FriendUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {
namespace {

template <class Ids>
QStringList texts(const Ids& ids) {
  QStringList texts;
  for (const quint64 id : ids) texts.append(QString::number(id));
  return texts;
}

}  // namespace

using namespace proto::friends;

FriendAddResp FriendUtil::add(const CFriendAddResp& message) {
  FriendAddResp item;
  if (message.has_add_state()) item.addState = int(message.add_state());
  item.vCodeSession = hexOf(message.has_vcode_session(), message.vcode_session());
  item.vCodeImage = bytesOf(message.has_vcode_pic(), message.vcode_pic());
  return item;
}

FriendDeleteResp FriendUtil::_delete(const CFriendDeleteResp& message) {
  return {{hexOf(message.has_vcode_session(), message.vcode_session()),
           bytesOf(message.has_vcode_pic(), message.vcode_pic())}};
}

FriendFindResp FriendUtil::find(const CFriendFindResp& message) {
  FriendFindResp item;
  item.uid = idOf(message.has_uid(), message.uid());
  item.uids = texts(message.uids());
  item.alluidcount = message.alluidcount();
  item.vCodeSession = hexOf(message.has_vcode_session(), message.vcode_session());
  item.vCodeImage = bytesOf(message.has_vcode_pic(), message.vcode_pic());
  return item;
}

FriendGetListResp FriendUtil::get_list(const CFriendGetListResp& message) {
  FriendGetListResp item;
  for (const CFriendInfo& info : message.friend_infos())
    if (info.has_uid())
      item.list.append({idOf(true, info.uid()), textOf(info.has_monicker(), info.monicker()), int(info.tid()),
                        int(info.validated())});
  return item;
}

FriendGetblackResp FriendUtil::get_black(const CFriendGetblackResp& message) {
  return {texts(message.uids())};
}

FriendCreateTeamResp FriendUtil::create_team(const CFriendCreateTeamResp& message) {
  return {int(message.tid())};
}

FriendGetTeamResp FriendUtil::get_team(const CFriendGetTeamResp& message) {
  FriendGetTeamResp item;
  for (const CTeamInfo& team : message.team_infos())
    item.teams.append({team.tid(), textOf(team.has_name(), team.name()), team.total_num(), team.online_num()});
  return item;
}

FriendQueryOnlineResp FriendUtil::query_online(const CFriendQueryOnlineResp& message) {
  return {texts(message.uids())};
}

std::optional<FriendAddNotify> FriendUtil::add_notify(const CFriendAddNotifyReq& message) {
  if (!message.has_from_uid()) return std::nullopt;
  return FriendAddNotify{int(message.add_state()), idOf(true, message.from_uid()),
                         textOf(message.has_note(), message.note())};
}

std::optional<FriendAddAckNotify> FriendUtil::add_ack_notify(const CFriendAddAckNotifyReq& message) {
  if (!message.has_from_uid()) return std::nullopt;
  return FriendAddAckNotify{idOf(true, message.from_uid()), message.ack_val(),
                            textOf(message.has_reject_reason(), message.reject_reason())};
}

}  // namespace velmora
