#pragma once

#include "model/UserInfo.h"

namespace velmora {

// The base of many models. They also accept requests while the merchant is offline, for example to read stored
// messages; requests that need the IM connection then fail in LineCalls. The check below could refuse all requests, but
// only in tests: in the app, `imLogin` is always false.
class AbstractHandleModel : public AbstractLogicModel {
 protected:
  int reqFilter(const HandleTokenPtr&) override {
    return UserInfo::imLogin && !UserInfo::isOnline ? ResultCode::FAIL_OFFLINE : ResultCode::SUCCESS;
  }
};

}  // namespace velmora
