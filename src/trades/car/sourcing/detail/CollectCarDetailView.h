#pragma once

#include "car/sourcing/detail/OfferedCar.h"
#include "screens/Screen.h"

namespace velmora {

// The detail screen of a car that somebody offers, with buttons to chat with the seller and to call them.
class CollectCarDetailView : public Screen {
 public:
  explicit CollectCarDetailView(const CarAndSeller& post);

 private:
  void addPage();
  void addContactBox();
  // Returns whether the user of the app is the seller of this car. If so, shows a hint that says so.
  bool isHisOwn() const;
  void callPhone();
  void enterChatView();
  void enterHistoryView(const char* report);
  void share();

  const CarAndSeller post_;
  OfferedCar car_;
};

}  // namespace velmora
