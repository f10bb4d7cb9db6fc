#pragma once

#include "desk/OperateGroup.h"
#include "house/ListingEvents.h"
#include "model/WorkBenchData.h"
#include "runtime/BusyIndicator.h"

namespace velmora {

// One kind of house, with all that its row on the desk needs.
struct HouseKind {
  // Returns null for a category that is no house.
  static const HouseKind* of(const VipBrokerData& category);

  const char* vid;
  const char* sign;
  const char* reportKey;
  decltype(IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW)& showListings;
  WorkBenchData::Quota WorkBenchData::*refreshesLeft;
  WorkBenchData::Quota WorkBenchData::*pushesLeft;
};

// A row of the desk for one category of the broker's listings, such as homes for rent. It shows how many refreshes and
// pushes are left. A tap sends ClassifyBtnEvent::ITEM_CLICK_ROW.
class HouseOperateGroup : public OperateGroup {
 public:
  HouseOperateGroup(const std::shared_ptr<VipBrokerData>& category, const HouseKind& kind);

 private:
  QProperty<QString> quotas_;
  const QPropertyNotifier follow_ = quotas_.addNotifier([this] { setRemark(quotas_); });
};

// The row that opens the owners' listings. It ignores taps until the request for the number of new ones has ended.
class HouseOperateGroupQFY : public OperateGroup {
 public:
  HouseOperateGroupQFY();

  void houseCount(int count);
  void showLoadIcon(bool show);

 private:
  const std::shared_ptr<BusyIndicator> loadingTip = add<BusyIndicator>();
};

}  // namespace velmora
