#pragma once

#include "shell/sidemenu/MainVerticalTab.h"

namespace velmora {

// Serves the side menu, and keeps its badge at what is unread.
class MainVerticalTabController : public AbstractHandleController {
 public:
  MainVerticalTabController();

  void statusImgJudge(int status);
  void showUserName();
  // Being called is enough: the controller exists from then on.
  void showView() {}
  void getView() {}

  std::shared_ptr<AbstractLogicModel> mainVerticalTabModel;

 protected:
  void req(const HandleTokenPtr& token) override { token->req(mainVerticalTabModel); }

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
