#pragma once

#include <QtCore/QString>

#include "model/UserSession.h"

namespace velmora {

// What a click promotion and the screen for its SMS code share (events/VerificationEvent.h). It ends with the merchant.
class VerificationCodeManager {
 public:
  static VerificationCodeManager& getInstance() {
    static auto& only = *new VerificationCodeManager;  // never destroyed: the session may be gone first
    return only;
  }

  QString smsCode;                // the last one that was submitted
  bool userAccountIsSafe = true;  // false while the next guarded request must carry the code
  QString userOperateType;        // the operation that waits for it

 private:
  VerificationCodeManager() = default;

  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    smsCode.clear();
    userAccountIsSafe = true;
    userOperateType.clear();
  });
};

}  // namespace velmora
