#pragma once

#include "screens/ScreenController.h"

namespace velmora {

// Passes the requests of the recruiter's message tab on to its model.
class ZPMessageViewController : public ScreenController {
 public:
  static constexpr char ID[] = "zpMessageViewController";
};

}  // namespace velmora
