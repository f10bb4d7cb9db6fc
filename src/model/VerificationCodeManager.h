#pragma once

#include <QtCore/QString>

#include "model/UserSession.h"

namespace velmora {

// The code from an SMS that the server can require before it changes a click promotion (an advertisement that is paid
// per click), and the operation that waits for the code. events/VerificationEvent.h explains the steps.
class VerificationCodeManager {
 public:
  static VerificationCodeManager& getInstance() {
    static auto& only = *new VerificationCodeManager;  // never destroyed, so it can be used even while the app ends
    return only;
  }

  QString smsCode;                // the code that the merchant has entered; cleared after the server's answer
  bool userAccountIsSafe = true;  // false if the server has asked for smsCode: the next request must then carry it
  QString userOperateType;        // the operation that waits for the code

 private:
  VerificationCodeManager() = default;

  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    smsCode.clear();
    userAccountIsSafe = true;
    userOperateType.clear();
  });
};

}  // namespace velmora
