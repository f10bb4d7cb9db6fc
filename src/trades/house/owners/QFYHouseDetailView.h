#pragma once

#include "house/owners/HouseButton.h"
#include "screens/Screen.h"

namespace velmora {

// The screen of one owner's listing: its web page, and below it the owner, and the button to grab the listing or to
// call the owner.
class QFYHouseDetailView : public Screen {
 public:
  explicit QFYHouseDetailView(const HousePtr& house);

 private:
  void addBottomBar();
  void showHouse();
  void showCount();
  void onButton();

  const HousePtr house_;
  std::optional<int> yqCount;  // how many brokers have grabbed the listing, this broker included; nullopt if unknown
  std::shared_ptr<Label> contactStatusTextField, houseTip;
  std::shared_ptr<SignedLabel> phoneTextField;
  std::shared_ptr<HouseButton> houseButton;
};

}  // namespace velmora
