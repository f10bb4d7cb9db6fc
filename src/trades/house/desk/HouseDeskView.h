#pragma once

#include "desk/DeskScreen.h"
#include "house/desk/HouseDeskRows.h"

namespace velmora {

// The desk of a broker who is a member: check-in, the owners' listings if he may grab them, a row for each category of
// his listings, and the tools.
class HouseDeskView : public DeskScreen {
 public:
  using Categories = std::vector<std::shared_ptr<VipBrokerData>>;

  HouseDeskView();

  bool hasRows() const { return optionGroup->numChildren() > 0; }
  // Without any category there are only the tools.
  void createOptionTypeGroup(const Categories& classifyInfo);
  std::shared_ptr<HouseOperateGroupQFY> addOperateGroupQFY();

  // Visitors and recommended customers of today, as the server has counted them. Those who have come since are added.
  QProperty<int> pvNum, recNum;
  std::optional<bool> mayGrab;  // the owners' listings, as soon as that is known
};

}  // namespace velmora
