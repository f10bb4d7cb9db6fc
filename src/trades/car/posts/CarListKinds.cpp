#include "car/posts/CarListKinds.h"

#include "model/CarWorkbenchData.h"

namespace velmora {

std::vector<const CarListKind*> CarListKinds::offered() {
  if (CarWorkbenchData::getInstance().offersPush()) return {&ALL, &REFRESHED, &PROMOTED, &PUSHED};
  return {&ALL, &REFRESHED, &PROMOTED};
}

}  // namespace velmora
