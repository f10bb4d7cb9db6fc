#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "shell/main/MainTabs.h"
#include "ui/component/IMController.h"

namespace velmora {

// Reloads the merchant's first tab when INIT_DESK_TAB is sent. So far, no code sends it.
class InitDeskTabController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  void initDeskTabData(int tabIndex) {
    if (tabIndex == 0) tabsOf(tabSetOf(userInfo->industryId, zpUserInfo->userType)).front().show(*framework);
  }
};

}  // namespace velmora
