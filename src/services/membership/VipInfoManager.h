#pragma once

#include "mvc/BeanBase.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// The merchant's own name and phone number, which post forms show at first. Empty until the server has sent them.
class VipInfoManager : public AbstractLogicModel {
 public:
  QString phone, linkname;

  // Reads the contact from the server. Does nothing if it is known already, since this is called again whenever a lost
  // connection is back.
  void getVipUserinfo();

 private:
  void forget();

  LineCalls line_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { forget(); });
};

}  // namespace velmora
