#pragma once

#include "car/board/QuickBusinessCard.h"

namespace velmora {

// A post on the board, below who has posted it, with the ways to reach him. One that has expired lies under a veil.
class CarQuickBusinessListSkin : public QuickBusinessCard {
 public:
  CarQuickBusinessListSkin();

 protected:
  void layoutContents(double width, double height) override;

 private:
  void show(const Record& post) override;

  std::shared_ptr<Label> name_, city_, time_;
  std::shared_ptr<Button> chat_;
  std::shared_ptr<Group> shiXiao_;
};

}  // namespace velmora
