#pragma once

#include "screens/ScreenController.h"
#include "shell/sidemenu/MainVerticalTab.h"

namespace velmora {

// Serves the side menu, and updates its badge when the number of unread messages changes.
class MainVerticalTabController : public ScreenController {
 public:
  MainVerticalTabController();

  void statusImgJudge(int status);
  void showUserName();
  // Both do nothing: a call only makes sure that the controller exists. So far, nothing calls them.
  void showView() {}
  void getView() {}

 private:
  const std::weak_ptr<MainVerticalTab> menu_;
  std::vector<QPropertyNotifier> counters_;
};

class MainVerticalTabModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;

 private:
  void openTab(quint32 index);
};

}  // namespace velmora
