#include "imsocket/user/ProfileItems.h"

#include "imsocket/line/SocketUtil.h"
#include "imsocket/user/UserCodes.h"
#include "runtime/Limits.h"
#include "user/Profile.pb.h"

namespace velmora {

void fields(Wire& wire, UserQueryReq& request) {
  QList<quint64> uids;
  QList<quint32> timestamps;  // in the order of uids
  for (const QueryUserInfo& user : request.users) {
    const auto uid = user.uid.isEmpty() ? std::nullopt : SocketUtil::stringToUint64(user.uid);
    if (!uid) continue;
    uids.append(*uid);
    timestamps.append(user.timestamp);
  }
  wire("query_uids", uids)("query_uid_timestamp", timestamps);
  wire("query_fields", request.fields)("query_type", request.queryType);
}

QString profileValue(int field, const QString& told) {
  const QString value = limits::cut(told, limits::TEXT_LENGTH);
  return field == QueryFields::USER_FIELD_NICK_NAME ? value.simplified() : value;
}

// Reads the fields of the protocol message directly. If Wire converted them, it would take three times as long, and a
// login reads thousands of profiles.
void UserQueryResp::fields(Wire& wire) {
  for (const auto& result : wire.as<proto::user::CUserQueryResp>().user_results()) {
    QueryUserInfo info;
    if (result.has_uid()) info.uid = QString::number(result.uid());
    info.timestamp = result.uid_timestamp();
    for (const auto& field : result.field_results()) {
      const QString value = field.has_info_value() ? QString::fromStdString(field.info_value()) : QString();
      info.infos[int(field.field())] = profileValue(int(field.field()), value);
    }
    infos.append(info);
  }
}

}  // namespace velmora
