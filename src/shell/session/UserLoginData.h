#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>

namespace velmora {

// One attempt to log in, as the IM client takes it.
struct UserLoginData {
  QString account = "";
  QString password = "";
  QString serverIp = "";
  quint16 serverPort = 0;
  int clientType = 0;
  QString clientVersion;
  int isInvisibleLogin = 0;  // the presence to log in with, a UserInfo::Presence
  QString pcCode;            // the device's hardware address
  QByteArray deviceToken;
  quint32 sessionTimeOut = 0;  // seconds
};

}  // namespace velmora
