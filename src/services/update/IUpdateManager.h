#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

// Looks for a new version of the app, and offers it.
class IUpdateManager : public AbstractLogicModel {
 public:
  // Returns at once. With showPrompt the user also hears that there is none.
  virtual void check(bool showPrompt) = 0;
};

}  // namespace velmora
