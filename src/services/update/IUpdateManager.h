#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

// Looks for a new version of the app, and offers it.
class IUpdateManager : public AbstractLogicModel {
 public:
  // Restores the data that an earlier version of the app, with another package name, has left on the device, and then
  // calls `goOn`. Open no database before `goOn` is called. Returns false if `goOn` will be called later, since the
  // restore takes a while.
  virtual bool finishMove(std::function<void()> goOn) = 0;
  // Begins to look for a new version, and returns at once. With `showPrompt`, the user is also told if there is none.
  virtual void check(bool showPrompt) = 0;
};

}  // namespace velmora
