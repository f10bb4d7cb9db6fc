#pragma once

#include "car/posts/CarIMSocketManager.h"
#include "desk/DeskScreen.h"

namespace velmora {

// The way to the dealer's posts, with how many each of his lists has.
class CarOperateGroupCY : public OperateGroup {
 public:
  CarOperateGroupCY();

  // A list that they leave out keeps its count.
  void setCounts(const CarIMSocketManager::Counts& counts);

 private:
  CarIMSocketManager::Counts counts_;
};

// The desk of a car dealer who is a member: his posts, the urgent board, his customers and the tools.
class CarWorkbench : public DeskScreen {
 public:
  CarWorkbench();

  const std::shared_ptr<CarOperateGroupCY> posts = optionGroup->add<CarOperateGroupCY>();
  const std::shared_ptr<JJOperateGroup> board = optionGroup->add<JJOperateGroup>();
  const std::shared_ptr<MyCustomerOperateGroup> customers = optionGroup->add<MyCustomerOperateGroup>();
};

}  // namespace velmora
