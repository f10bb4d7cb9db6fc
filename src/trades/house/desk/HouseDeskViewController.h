#pragma once

#include "contacts/UserInfoManager.h"
#include "desk/DeskController.h"
#include "house/desk/HouseDeskView.h"
#include "house/desk/OptionNumberGet.h"
#include "house/owners/Owners.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// Asks for the figures of the broker's desk each time it is shown, and for what its rows tell when they are built.
class HouseDeskViewController : public DeskController {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<QFYHouseListDataModel> qfyHouseListDataModel;

  void showDeskView();
  // Each day has figures and quotas of its own.
  void beginDay();
  // A push from no list, such as that of a post that he has just published.
  void follow(const MemberPost& post, const QString&, bool isDone) {
    if (isDone && !post.record) askQuotas();
  }

 private:
  void publish() override;
  void opening(Entry entry) override;

  void buildRows(HouseDeskView& desk);
  void askQuotas();
  void onGetQFYAbility(HouseDeskView& desk);
  void askOwnersListings();
  void itemClickClassifyHandler(ClassifyBtnEvent& event);
  void qfyItemOnClick(EventObject& event);

  OptionNumberGet numbers_;
  HouseDeskView::Categories classifyInfo_;  // of the desk's rows
  std::weak_ptr<HouseOperateGroupQFY> ownersRow_;
  bool isCounted_ = false;  // how many new listings it leads to
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) {
    if (isUp && numbers_.lacksQuotas()) askQuotas();
  });
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { classifyInfo_.clear(); });
};

}  // namespace velmora
