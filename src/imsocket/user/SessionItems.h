#pragma once

#include <QtCore/QList>
#include <QtCore/QMap>

#include "imsocket/client/Wire.h"
#include "imsocket/user/ProfileItems.h"

namespace velmora {

// Requests, answers and notifications of the "user" service about logging in and the session.

struct UserLoginReq : ServerReqBase {
  static constexpr bool LOGS_IN = true;

  QString account;
  QString passwd;
  // A passport cookie (by which the site's web servers recognise a user) to log in with. The app does not set it.
  QString cookie;
  QString session;  // session of an earlier login, as hex text; not set by the app
  QString clientVersion;
  QString pcMac;
  int state = 1;  // 1 online, 4 invisible
  QByteArray deviceToken;
  quint32 sessionTimeOut = 0;  // seconds; 0: the server decides
  // Not set by the app. Sent as source_detail with this request and, because the request engine keeps it, with all
  // later requests of all services.
  QString detail;

  void fields(Wire& wire) {
    wire("username", account)("passwd", passwd)("cookie", cookie).hex("session", session)("status", state);
    wire("client_version", clientVersion)("pc_code", pcMac)("device_token", deviceToken);
    if (sessionTimeOut != 0) wire("session_timeout", sessionTimeOut);
  }
};

struct UserLoginResp : ServerRespBase {
  QString uid;
  QString session;  // hex text
  QString userName;
  QString pcCode;

  void fields(Wire& wire);
};

struct UserGetTimerstampReq : ServerReqBase {
  QList<int> types;  // EConstTimeStampType; if empty, all are requested

  void fields(Wire& wire) { wire("type", types); }
};

struct UserGetTimeStampResp {
  QMap<int, quint32> timestamp;  // by EConstTimeStampType

  void fields(Wire& wire);
};

struct UserGetSessionReq : ServerReqBase {};

struct UserGetSessionResp {
  QByteArray session;  // ticket for the picture server, sent to it unchanged

  void fields(Wire& wire) { wire("session", session); }
};

struct UserKickoutOtherTerminalReq : ServerReqBase {
  quint32 sourceType = 0;  // ClientType of the terminal to be logged out

  void fields(Wire& wire) { wire("kick_source_type", sourceType); }
};

struct UserGetVcodeReq : ServerReqBase {};

struct UserGetVcodeResp {
  QString vCodeSession;  // hex text
  QByteArray vCodeImage;

  void fields(Wire& wire) { wire.hex("session", vCodeSession)("vcode_pic", vCodeImage); }
};

struct UserPassportLoginReq : ServerReqBase {
  QString username;
  QString passwd;

  void fields(Wire& wire) { wire("username", username)("passwd", passwd); }
};

struct UserPassportLoginResp {
  QString uid;
  QString cookie;
  QString resp_data;  // the passport service's answer, JSON with a code and an errorMsg

  void fields(Wire& wire);
};

// Resumes an earlier session. fields() adds the proof that the client knows the session key.
struct UserQuickConnectReq : ServerReqBase {
  int status = -1;
  QByteArray deviceToken;

  void fields(Wire& wire);
};

// The account has logged in on another device, which ends this session.
struct UserKickOutNotify {
  int fromSourceType = -1;  // ClientType of the other terminal
  int reason = -1;

  void fields(Wire& wire) { wire("from_source_type", fromSourceType)("reason", reason); }
};

// The user's own profile was changed at another terminal.
struct UserSelfChangeNotify {
  quint32 from_sourceType = 0;  // ClientType
  QList<InfoValue> infos;

  void fields(Wire& wire) { wire("from_source_type", from_sourceType)("info_values", infos); }
};

// One field of another user's profile has changed.
struct UserChangeNotify {
  QString uid;
  quint32 field = 0;  // QueryFields
  QString value;

  QString toString() const { return "uid:" + uid + " state:" + value; }
};

}  // namespace velmora
