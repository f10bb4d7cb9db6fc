#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Clock.h"

namespace velmora {

// Tells the merchant that stored data was damaged, and where the damaged file is. The alert reappears until the
// merchant confirms it, since other events, such as a login, close all pop-ups.
class RescueNotice : public AbstractLogicModel {
 public:
  void tell(const QString& keptAs);

 private:
  void showNext();

  QStringList untold_;
  Timer next_;
};

}  // namespace velmora
