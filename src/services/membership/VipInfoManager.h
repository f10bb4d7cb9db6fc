#pragma once

#include "mvc/BeanBase.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// The contact that post forms start with. It is asked for after each login, and empty until it has come.
class VipInfoManager : public AbstractLogicModel {
 public:
  QString phone, linkname;

  // Forgets the contact and asks anew.
  void getVipUserinfo();
  // Keeps it until another comes: a line that is back counts as a login, and a form may be open by then.
  void refresh() {
    ask([] {});
  }
  // The same, and tells when it has come, or cannot be had.
  void ask(std::function<void()> done);

 private:
  void forget();

  LineCalls line_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { forget(); });
};

}  // namespace velmora
