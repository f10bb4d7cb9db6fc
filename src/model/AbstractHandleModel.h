#pragma once

#include "model/UserInfo.h"

namespace velmora {

// Base of the feature models: it refuses every request while the user is logged in to the IM server but offline.
class AbstractHandleModel : public AbstractLogicModel {
 protected:
  int reqFilter(const HandleTokenPtr&) override {
    return UserInfo::imLogin && !UserInfo::isOnline ? ResultCode::FAIL_OFFLINE : ResultCode::SUCCESS;
  }
};

}  // namespace velmora
