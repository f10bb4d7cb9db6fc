#pragma once

#include <QtCore/QList>
#include <QtCore/QMap>
#include <optional>

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "user" service about profiles, about small records that the server stores for a user or a
// group, and for HTTP requests that the IM server makes for the app.

// Returns a value cut to limits::TEXT_LENGTH. A nickname becomes one line, and empty if it has only blanks.
QString profileValue(int field, const QString& told);

struct QueryUserInfo {
  QString uid;
  quint32 timestamp = 0;     // version of the profile; in a request, the version that the caller already has
  QMap<int, QString> infos;  // values by QueryFields; only in answers
};

struct UserQueryReq : ServerReqBase {
  QList<QueryUserInfo> users;  // users without a uid are not sent
  QList<int> fields;           // QueryFields
  int queryType = -1;          // UserQueryType
};
void fields(Wire& wire, UserQueryReq& request);

struct UserQueryResp {
  QList<QueryUserInfo> infos;

  void fields(Wire& wire);
};

struct InfoValue {
  int field = 0;  // one of QueryFields
  QString value;
  QString oldValue;

  void fields(Wire& wire) { wire("field", field)("info_value", value)("old_info_value", oldValue); }
};

struct UserSetInfoReq : ServerReqBase {
  QList<InfoValue> infos;

  void fields(Wire& wire) { wire("set_values", infos); }
};

struct UserData {
  QString id;
  int idType = 0;  // UserDataIdType
  QString value;

  void fields(Wire& wire) { wire("id", id)("idtype", idType)("value", value); }
};

struct UserAddDataReq : ServerReqBase {
  int subType = 0;  // UserDataSubType
  std::optional<UserData> userData;

  void fields(Wire& wire) { wire("subtype", subType)("user_data", userData); }
};

struct UserModifyDataReq : UserAddDataReq {};

struct UserQueryDataReq : ServerReqBase {
  int idType = 0;  // UserDataIdType
  QList<QString> id;
  int subType = 0;  // UserDataSubType

  void fields(Wire& wire) { wire("idtype", idType)("id", id)("subtype", subType); }
};

struct UserQueryDataResp {
  QList<UserData> userData;

  void fields(Wire& wire) { wire("user_data", userData); }
};

struct UserDelDataReq : ServerReqBase {
  int idType = 0;  // UserDataIdType
  QString id;
  int subType = 0;  // UserDataSubType

  void fields(Wire& wire) { wire("idtype", idType)("id", id)("subtype", subType); }
};

// An HTTP request that the IM server makes for the client.
struct UserHttpRequestReq : ServerReqBase {
  enum : int { HTTP_REQUEST_GET = 1, HTTP_REQUEST_POST = 2 };

  QString url;
  int method = HTTP_REQUEST_GET;
  QString cookie;
  QList<QString> postparam;  // each is "name=value", escaped by the caller

  void fields(Wire& wire) { wire("url", url)("method", method)("cookie", cookie)("postparam", postparam); }
};

struct UserHttpRequestResp {
  QString data;

  void fields(Wire& wire) { wire("data", data); }
};

}  // namespace velmora
