#pragma once

#include "desk/OperateGroup.h"
#include "house/ListingEvents.h"
#include "model/WorkBenchData.h"
#include "runtime/BusyIndicator.h"

namespace velmora {

// What tells one kind of house from another on the desk.
struct HouseKind {
  // Null for a category that is no house.
  static const HouseKind* of(const VipBrokerData& category);

  const char* vid;
  const char* sign;
  const char* reportKey;
  decltype(IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW)& showListings;
  WorkBenchData::Quota WorkBenchData::*refreshesLeft;
  WorkBenchData::Quota WorkBenchData::*pushesLeft;
};

// One category of the broker's listings, with what is left of its quotas. A tap sends ClassifyBtnEvent::ITEM_CLICK_ROW.
class HouseOperateGroup : public OperateGroup {
 public:
  HouseOperateGroup(const std::shared_ptr<VipBrokerData>& category, const HouseKind& kind);

 private:
  QProperty<QString> quotas_;
  const QPropertyNotifier follow_ = quotas_.addNotifier([this] { setRemark(quotas_); });
};

// The way to the owners' listings. It takes no taps until it has been told how many of them are new.
class HouseOperateGroupQFY : public OperateGroup {
 public:
  HouseOperateGroupQFY();

  void houseCount(int count);
  void showLoadIcon(bool show);

 private:
  const std::shared_ptr<BusyIndicator> loadingTip = add<BusyIndicator>();
};

}  // namespace velmora
