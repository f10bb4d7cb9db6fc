#pragma once

#include "model/VipBrokerData.h"

namespace velmora {

// Whole homes for rent, shared ones, or the two together.
inline bool isRentCategory(const VipBrokerData& category) {
  return category.vid == VipBrokerData::CLASSIFY_ZF || category.vid == VipBrokerData::CLASSIFY_ZZF ||
         category.vid == VipBrokerData::CLASSIFY_HZF;
}

}  // namespace velmora
