#pragma once

#include "desk/DeskScreen.h"
#include "house/desk/HouseDeskRows.h"

namespace velmora {

// The desk (start page) of a real-estate broker. If the broker has a paid membership, it has rows for the check-in and
// for each category of the broker's listings.
class HouseDeskView : public DeskScreen {
 public:
  using Categories = std::vector<std::shared_ptr<VipBrokerData>>;

  HouseDeskView();

  bool hasRows() const { return optionGroup->numChildren() > 0; }
  // Adds the rows of the desk: the check-in, one for each category of listings, and the tools. If `classifyInfo` is
  // empty, adds only the tools.
  void createOptionTypeGroup(const Categories& classifyInfo);
  std::shared_ptr<HouseOperateGroupQFY> addOperateGroupQFY();

  // Today's numbers of visitors, and of customers whom the site has recommended to the broker, as last counted by the
  // server. The desk adds those who have come since.
  QProperty<int> pvNum, recNum;
  // Whether the broker may grab owners' listings, which means to get the owner's phone number; nullopt while unknown.
  std::optional<bool> mayGrab;
};

}  // namespace velmora
