#pragma once

#include "model/UserInfo.h"

namespace velmora {

// Base of the feature models: it refuses every request while the user is offline and `imLogin` is set. Nothing sets it:
// what needs the line refuses by itself (LineCalls), and all else goes on without it, such as reading stored messages.
class AbstractHandleModel : public AbstractLogicModel {
 protected:
  int reqFilter(const HandleTokenPtr&) override {
    return UserInfo::imLogin && !UserInfo::isOnline ? ResultCode::FAIL_OFFLINE : ResultCode::SUCCESS;
  }
};

}  // namespace velmora
