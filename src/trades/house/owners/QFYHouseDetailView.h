#pragma once

#include "house/owners/HouseButton.h"
#include "screens/Screen.h"

namespace velmora {

// One owner's listing: its page on the site, and below it the owner and the button to grab it or to call him.
class QFYHouseDetailView : public Screen {
 public:
  explicit QFYHouseDetailView(const HousePtr& house);

 private:
  void addBottomBar();
  void showHouse();
  void showCount();
  void onButton();

  const HousePtr house_;
  std::optional<int> yqCount;  // of the brokers who have grabbed it, he included
  std::shared_ptr<Label> contactStatusTextField, houseTip;
  std::shared_ptr<SignedLabel> phoneTextField;
  std::shared_ptr<HouseButton> houseButton;
};

}  // namespace velmora
