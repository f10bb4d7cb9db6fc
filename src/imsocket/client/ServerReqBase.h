#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>

namespace velmora {

// The base of all requests to the IM server's services. A text that is null is not sent.
//
// If the request changes something, such as a purchase, leave `retryCount` at 0 and set `timeOut` to
// Changes::LISTENING_MS. Otherwise the request may be sent twice.
struct ServerReqBase {
  static constexpr bool LOGS_IN = false;  // true for login requests; LineCalls sends no others before the login

  quint32 retryCount = 0;     // how often the request is sent again if no answer comes
  quint32 timeOut = 5000;     // milliseconds to wait for an answer, each time it is sent
  QString vCodeSession = {};  // ServerRespBase::vCodeSession of the answer that asked for a verification code
  QString vCodeInput = {};    // the code that the user has read from ServerRespBase::vCodeImage
  bool operator==(const ServerReqBase&) const = default;
};

// The base of the answers that may ask for a verification code.
struct ServerRespBase {
  QString vCodeSession;  // hex text; has to be sent back with the next request, as ServerReqBase::vCodeSession
  QByteArray vCodeImage;
};

}  // namespace velmora
