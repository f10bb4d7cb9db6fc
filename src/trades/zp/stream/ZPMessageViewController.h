#pragma once

#include "screens/ScreenController.h"

namespace velmora {

// Passes on what the recruiter's message tab asks.
class ZPMessageViewController : public ScreenController {
 public:
  static constexpr char ID[] = "zpMessageViewController";
};

}  // namespace velmora
