#pragma once

#include "car/sourcing/detail/OfferedCar.h"
#include "screens/Screen.h"

namespace velmora {

// One car that somebody offers, and the ways to its seller.
class CollectCarDetailView : public Screen {
 public:
  explicit CollectCarDetailView(const CarAndSeller& post);

 private:
  void addPage();
  void addContactBox();
  // Says so, if it is.
  bool isHisOwn() const;
  void callPhone();
  void enterChatView();
  void enterHistoryView(const char* report);
  void share();

  const CarAndSeller post_;
  OfferedCar car_;
};

}  // namespace velmora
