#pragma once

#include "car/sourcing/detail/OfferedCar.h"
#include "screens/Screen.h"

namespace velmora {

// A post's history as a vertical time line, with the newest entry at the top.
class CollectCarHistoryView : public Screen {
 public:
  explicit CollectCarHistoryView(CarHistory history);
};

}  // namespace velmora
