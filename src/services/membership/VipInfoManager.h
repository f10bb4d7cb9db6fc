#pragma once

#include "model/UserSession.h"
#include "mvc/BeanBase.h"

namespace velmora {

// The contact that post forms start with. It is asked for after each login, and empty until it has come.
class VipInfoManager : public AbstractLogicModel {
 public:
  QString phone, linkname;

  void getVipUserinfo();

 private:
  void forget();

  Subscription merchantGone_ = UserSession::instance().onEnd([this] { forget(); });
};

}  // namespace velmora
