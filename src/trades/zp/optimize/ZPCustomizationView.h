#pragma once

#include "zp/optimize/OptimizeScreen.h"

namespace velmora {

// Lets the recruiter tick the jobs to optimise. At first all are ticked, also those behind "查看全部" (show all).
class ZPCustomizationView : public OptimizeScreen {
 public:
  ZPCustomizationView();

 private:
  void addYesterday();

  ZPOptimizeDataVO ticked_;
};

}  // namespace velmora
