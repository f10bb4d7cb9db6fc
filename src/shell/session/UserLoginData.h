#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>

namespace velmora {

// The data of one login attempt, as the IM client needs it.
struct UserLoginData {
  QString account = "";
  QString password = "";
  QString serverIp = "";
  quint16 serverPort = 0;
  int clientType = 0;
  QString clientVersion;
  int isInvisibleLogin = 0;  // how contacts see the user after the login: UserInfo::ONLINE or INVISIBLE
  QString pcCode;            // the device's hardware address
  QByteArray deviceToken;
  quint32 sessionTimeOut = 0;  // in seconds
};

}  // namespace velmora
