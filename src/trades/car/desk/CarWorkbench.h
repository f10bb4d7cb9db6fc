#pragma once

#include "car/posts/CarIMSocketManager.h"
#include "desk/DeskScreen.h"

namespace velmora {

// The row of the desk that opens the dealer's posts. It shows how many posts each list has.
class CarOperateGroupCY : public OperateGroup {
 public:
  CarOperateGroupCY();

  // Updates the counts that are shown. A list that is missing in `counts` keeps its former count.
  void setCounts(const CarIMSocketManager::Counts& counts);

 private:
  CarIMSocketManager::Counts counts_;
};

// The desk (start page) of a car dealer who is a member: posts, the board of cars that are urgently wanted or for sale,
// customers and tools.
class CarWorkbench : public DeskScreen {
 public:
  CarWorkbench();

  const std::shared_ptr<CarOperateGroupCY> posts = optionGroup->add<CarOperateGroupCY>();
  const std::shared_ptr<JJOperateGroup> board = optionGroup->add<JJOperateGroup>();
  const std::shared_ptr<MyCustomerOperateGroup> customers = optionGroup->add<MyCustomerOperateGroup>();
};

}  // namespace velmora
