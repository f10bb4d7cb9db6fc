#pragma once

#include "mvc/BeanBase.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// The contact that post forms start with, which is empty until it has come.
class VipInfoManager : public AbstractLogicModel {
 public:
  QString phone, linkname;

  // Once for each merchant: a line that is back counts as a login.
  void getVipUserinfo();

 private:
  void forget();

  LineCalls line_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { forget(); });
};

}  // namespace velmora
