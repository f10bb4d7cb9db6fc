#pragma once

#include <QtCore/QList>
#include <QtCore/QMap>

#include "imsocket/client/ServerReqBase.h"
#include "imsocket/user/ProfileItems.h"

namespace velmora {

// Logging in and holding a session: what callers ask the "user" service, and what they hear.

struct UserLoginReq : ServerReqBase {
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
};

struct UserLoginResp : ServerRespBase {
  QString uid;
  QString session;  // hex text
  QString userName;
  QString pcCode;
};

struct UserGetTimerstampReq : ServerReqBase {
  QList<int> types;  // EConstTimeStampType; none asks for all
};

struct UserGetTimeStampResp {
  QMap<int, quint32> timestamp;  // by EConstTimeStampType
};

struct UserGetSessionReq : ServerReqBase {};

struct UserGetSessionResp {
  QByteArray session;  // shown to the picture server as it is
};

struct UserKickoutOtherTerminalReq : ServerReqBase {
  quint32 sourceType = 0;  // ClientType of the terminal to be logged out
};

struct UserGetVcodeReq : ServerReqBase {};

struct UserGetVcodeResp {
  QString vCodeSession;  // hex text
  QByteArray vCodeImage;
};

struct UserPassportLoginReq : ServerReqBase {
  QString username;
  QString passwd;
};

struct UserPassportLoginResp {
  QString uid;
  QString cookie;
  QString resp_data;  // the passport service's answer, JSON with a code and an errorMsg
};

// The key that it proves to know is the engine's.
struct UserQuickConnectReq : ServerReqBase {
  int status = -1;
  QByteArray deviceToken;
};

// The account has logged in elsewhere.
struct UserKickOutNotify {
  int fromSourceType = -1;  // ClientType of the other terminal
  int reason = -1;
};

// The user's own profile was changed at another terminal.
struct UserSelfChangeNotify {
  quint32 from_sourceType = 0;  // ClientType
  QList<InfoValue> infos;
};

// One field of another user's profile has changed.
struct UserChangeNotify {
  QString uid;
  quint32 field = 0;  // QueryFields
  QString value;

  QString toString() const { return "uid:" + uid + " state:" + value; }
};

}  // namespace velmora
