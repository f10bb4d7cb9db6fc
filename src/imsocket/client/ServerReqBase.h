#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>

namespace velmora {

// The base of every request item of every service. A text that is null is not sent.
struct ServerReqBase {
  static constexpr bool LOGS_IN = false;  // all others wait until somebody has logged in

  quint32 retryCount = 0;     // how often it is sent again when nobody answers
  quint32 timeOut = 5000;     // milliseconds to wait for the answer of each sending
  QString vCodeSession = {};  // hex text of the verification session that the server handed out
  QString vCodeInput = {};    // what the user read from its picture
  bool operator==(const ServerReqBase&) const = default;
};

// The base of the answers that may ask for a verification code.
struct ServerRespBase {
  QString vCodeSession;  // hex text, to be sent back in ServerReqBase
  QByteArray vCodeImage;
};

}  // namespace velmora
