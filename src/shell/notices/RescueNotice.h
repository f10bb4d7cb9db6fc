#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Clock.h"

namespace velmora {

// Tells the merchant that his data were damaged, what he may miss from now on, and where the damaged file is. It stays
// until he has read it: a hint, a login and the back key close every pop-up.
class RescueNotice : public AbstractLogicModel {
 public:
  void tell(const QString& keptAs);

 private:
  void showNext();

  QStringList untold_;
  Timer next_;
};

}  // namespace velmora
