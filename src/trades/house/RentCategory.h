#pragma once

#include "model/VipBrokerData.h"

namespace velmora {

// Whole homes for rent, shared ones, or the two together.
inline bool isRentCategory(const QString& vid) {
  return vid == VipBrokerData::CLASSIFY_ZF || vid == VipBrokerData::CLASSIFY_ZZF || vid == VipBrokerData::CLASSIFY_HZF;
}

}  // namespace velmora
