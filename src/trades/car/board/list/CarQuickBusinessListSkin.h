#pragma once

#include "car/board/QuickBusinessCard.h"

namespace velmora {

// A post on the urgent board, where dealers seek a car or must sell one. It has buttons to chat with its poster or to
// call them. If the post has expired, a half-transparent layer covers it, and its buttons do nothing.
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
