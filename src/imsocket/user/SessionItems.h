#pragma once

#include <QtCore/QList>
#include <QtCore/QMap>

#include "imsocket/client/Wire.h"
#include "imsocket/user/ProfileItems.h"

namespace velmora {

// Logging in and holding a session: what callers ask the "user" service, and what they hear.

struct UserLoginReq : ServerReqBase {
  static constexpr bool LOGS_IN = true;

  QString account;
  QString passwd;
  QString cookie;   // a passport cookie to log in with
  QString session;  // hex text of an earlier login's session
  QString clientVersion;
  QString pcMac;
  int state = 1;  // 1 online, 4 invisible
  QByteArray deviceToken;
  quint32 sessionTimeOut = 0;  // seconds; 0 leaves it to the server
  QString detail;              // named by every request of every service from now on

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
  QList<int> types;  // EConstTimeStampType; none asks for all

  void fields(Wire& wire) { wire("type", types); }
};

struct UserGetTimeStampResp {
  QMap<int, quint32> timestamp;  // by EConstTimeStampType

  void fields(Wire& wire);
};

struct UserGetSessionReq : ServerReqBase {};

struct UserGetSessionResp {
  QByteArray session;  // shown to the picture server as it is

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

// The key that it proves to know is the engine's.
struct UserQuickConnectReq : ServerReqBase {
  int status = -1;
  QByteArray deviceToken;

  void fields(Wire& wire);
};

// The account has logged in elsewhere.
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
