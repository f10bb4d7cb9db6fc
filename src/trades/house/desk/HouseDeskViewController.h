#pragma once

#include "contacts/UserInfoManager.h"
#include "desk/DeskController.h"
#include "house/desk/HouseDeskView.h"
#include "house/desk/OptionNumberGet.h"
#include "house/owners/Owners.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// Fills the broker's desk, and opens what the broker taps there.
class HouseDeskViewController : public DeskController {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<QFYHouseListDataModel> qfyHouseListDataModel;

  void showDeskView();
  // Call it when a new day has begun: figures and quotas start again.
  void beginDay();
  // Call it when a request to change a post has ended. After a success, requests the remaining quotas again. Does
  // nothing if `post.record` is set: then a list shows the post, and the list's screen updates the quotas.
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
  HouseDeskView::Categories classifyInfo_;  // the categories of listings that have a row on the desk
  std::weak_ptr<HouseOperateGroupQFY> ownersRow_;
  bool isCounted_ = false;  // whether the app knows how many owners' listings are new to the broker
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) {
    if (isUp && numbers_.lacksQuotas()) askQuotas();
  });
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { classifyInfo_.clear(); });
};

}  // namespace velmora
