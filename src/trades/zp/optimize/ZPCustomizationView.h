#pragma once

#include "zp/optimize/OptimizeScreen.h"

namespace velmora {

// The recruiter ticks which of the waiting jobs go into a run. All begin ticked, also those that do not show yet.
class ZPCustomizationView : public OptimizeScreen {
 public:
  ZPCustomizationView();

 private:
  void addYesterday();

  ZPOptimizeDataVO ticked_;
};

}  // namespace velmora
