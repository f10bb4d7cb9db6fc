#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>

#include "mvc/ResultCode.h"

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
  QString uid = "";            // from the answer

  int check_validity() const {
    if (account.isEmpty()) return APIErrorCode::ACCOUNT_EMPTY;
    if (password.isEmpty()) return APIErrorCode::PASSWORD_EMPTY;
    if (serverIp.isEmpty()) return APIErrorCode::PARAMETER_EMPTY;
    return APIErrorCode::SUCCESS;
  }
};

}  // namespace velmora
