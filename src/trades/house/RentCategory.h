#pragma once

#include "model/VipBrokerData.h"

namespace velmora {

// Whether the category is for rent: whole homes, shared homes, or both together.
inline bool isRentCategory(const QString& vid) {
  return vid == VipBrokerData::CLASSIFY_ZF || vid == VipBrokerData::CLASSIFY_ZZF || vid == VipBrokerData::CLASSIFY_HZF;
}

}  // namespace velmora
