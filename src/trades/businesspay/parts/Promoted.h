#pragma once

#include "model/HousePromotionData.h"
#include "services/changes/ChangeDefinition.h"

namespace velmora {

struct HousePostLstData;
struct VipBrokerData;

// The post that the merchant promotes, as it was when the screen was opened. Each request carries this record, so that
// a payment is never used for another post.
struct Promoted {
  HousePromotionData state;
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> channel;

  const QString& id() const { return state.postid; }
  bool operator==(const Promoted& other) const {
    return id() == other.id() && state.currentstateid == other.state.currentstateid;
  }
  ChangeTarget thing() const { return {id(), state.posttitle}; }
  // Makes the screens that show the listing load its data again, such as the states of its promotions.
  void refreshDetail() const;
};

// Returns the IMEI of the device, which is sent with each change of a promotion; empty if the device does not provide
// it.
QString buyersImei();

}  // namespace velmora
