#pragma once

#include "screens/ScreenController.h"
#include "shell/sidemenu/MainVerticalTab.h"

namespace velmora {

// Serves the side menu, and keeps its badge at what is unread.
class MainVerticalTabController : public ScreenController {
 public:
  MainVerticalTabController();

  void statusImgJudge(int status);
  void showUserName();
  // Being called is enough: the controller exists from then on.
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
