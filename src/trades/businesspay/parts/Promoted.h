#pragma once

#include "model/HousePromotionData.h"
#include "services/changes/ChangeDefinition.h"

namespace velmora {

struct HousePostLstData;
struct VipBrokerData;

// The post that something is bought for, as it stood when its screen was opened. It travels with every request, so that
// no answer and no payment can land on another.
struct Promoted {
  HousePromotionData state;
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> channel;

  const QString& id() const { return state.postid; }
  bool operator==(const Promoted& other) const {
    return id() == other.id() && state.currentstateid == other.state.currentstateid;
  }
  ChangeTarget thing() const { return {id(), state.posttitle}; }
  // Has the detail that it came from read its states anew.
  void refreshDetail() const;
};

// What every purchase says of its buyer's device; empty where the device does not tell.
QString buyersImei();

}  // namespace velmora
