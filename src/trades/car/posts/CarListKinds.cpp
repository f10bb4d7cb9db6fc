/*
 * Chooses the tabs by membership: the list of pushed posts comes last, and only if pushing is
 * included.
 */
#include "car/posts/CarListKinds.h"

#include "model/CarWorkbenchData.h"

namespace velmora {

std::vector<const CarListKind*> CarConstDefinition::offered() {
  if (CarWorkbenchData::getInstance().offersPush())
    return {&MY_POST_LIST, &MY_REFRESH_LIST, &MY_JINGZHUN_LIST, &MY_PUSH_LIST};
  return {&MY_POST_LIST, &MY_REFRESH_LIST, &MY_JINGZHUN_LIST};
}

}  // namespace velmora
