#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

// Looks for a new version of the app, and offers it.
class IUpdateManager : public AbstractLogicModel {
 public:
  // Takes over what the older package has left, and goes on after that: no database may be open before. False when that
  // takes a while.
  virtual bool finishMove(std::function<void()> goOn) = 0;
  // Returns at once. With showPrompt the user also hears that there is none.
  virtual void check(bool showPrompt) = 0;
};

}  // namespace velmora
