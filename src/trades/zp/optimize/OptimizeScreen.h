#pragma once

#include "screens/ColumnScreen.h"
#include "zp/optimize/ZPOptimizeButton.h"

namespace velmora {

// A screen that opens with the optimise button and says where the optimisation stands.
class OptimizeScreen : public ColumnScreen {
 protected:
  static constexpr double MARGIN = 30;

  explicit OptimizeScreen(const QString& title, Place place = STACK);

  // Calls the function now, and whenever the optimisation has moved on.
  void follow(const std::function<void()>& show);

  const std::shared_ptr<const ZPOptimizeInfo> zpOptimizeInfo;
  const std::shared_ptr<VGroup> optimizeBox;
  const std::shared_ptr<ZPOptimizeButton> winOptimizeBtn;

 private:
  std::vector<Subscription> followers_;
};

}  // namespace velmora
