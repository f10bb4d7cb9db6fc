#pragma once

#include <QtCore/QList>
#include <QtCore/QMap>
#include <optional>

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// Profiles, data records and the HTTP relay: what callers ask the "user" service, and what they hear.

struct QueryUserInfo {
  QString uid;
  quint32 timestamp = 0;     // the version of the profile that the caller holds, or the server has
  QMap<int, QString> infos;  // values by QueryFields, in answers only
};

struct UserQueryReq : ServerReqBase {
  QList<QueryUserInfo> users;  // those without a uid are left out
  QList<int> fields;           // QueryFields
  int queryType = -1;          // UserQueryType
};

struct UserQueryResp {
  QList<QueryUserInfo> infos;
};

struct InfoValue {
  int field = 0;  // QueryFields
  QString value;
  QString oldValue;
};

struct UserSetInfoReq : ServerReqBase {
  QList<InfoValue> infos;
};

struct UserData {
  QString id;
  int idType = 0;  // UserDataIdType
  QString value;
};

struct UserAddDataReq : ServerReqBase {
  int subType = 0;  // UserDataSubType
  std::optional<UserData> userData;
};

struct UserModifyDataReq : ServerReqBase {
  int subType = 0;  // UserDataSubType
  std::optional<UserData> userData;
};

struct UserQueryDataReq : ServerReqBase {
  int idType = 0;  // UserDataIdType
  QList<QString> id;
  int subType = 0;  // UserDataSubType
};

struct UserQueryDataResp {
  QList<UserData> userData;
};

struct UserDelDataReq : ServerReqBase {
  int idType = 0;  // UserDataIdType
  QString id;
  int subType = 0;  // UserDataSubType
};

// An HTTP request that the IM server makes for the client.
struct UserHttpRequestReq : ServerReqBase {
  enum : int { HTTP_REQUEST_GET = 1, HTTP_REQUEST_POST = 2 };

  QString url;
  int method = HTTP_REQUEST_GET;
  QString cookie;
  QList<QString> postparam;  // "name=value" each, escaped by the caller
};

struct UserHttpRequestResp {
  QString data;
};

}  // namespace velmora
