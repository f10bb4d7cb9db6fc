#pragma once

#include "contacts/UserInfoManager.h"
#include "desk/DeskController.h"
#include "house/desk/HouseDeskView.h"
#include "house/desk/OptionNumberGet.h"
#include "house/owners/Owners.h"

namespace velmora {

// Asks for the figures of the broker's desk each time it is shown, and for what its rows tell when they are built.
class HouseDeskViewController : public DeskController {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<QFYHouseListDataModel> qfyHouseListDataModel;

  void showDeskView();

 private:
  void publish() override;
  void opening(Entry entry) override;

  void buildRows(HouseDeskView& desk);
  void offerOwnersListings(HouseDeskView& desk);
  void itemClickClassifyHandler(ClassifyBtnEvent& event);
  void qfyItemOnClick(EventObject& event);

  OptionNumberGet numbers_;
};

}  // namespace velmora
