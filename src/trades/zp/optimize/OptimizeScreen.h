#pragma once

#include "screens/ColumnScreen.h"
#include "zp/optimize/ZPOptimizeButton.h"

namespace velmora {

// The base of the optimisation screens. At the top it has the optimise button and the state of the optimisation.
class OptimizeScreen : public ColumnScreen {
 protected:
  static constexpr double MARGIN = 30;

  explicit OptimizeScreen(const QString& title, Place place = STACK);

  // Calls the function now, and whenever the state of the optimisation changes.
  void follow(const std::function<void()>& show);

  const std::shared_ptr<const ZPOptimizeInfo> zpOptimizeInfo;
  const std::shared_ptr<VGroup> optimizeBox;
  const std::shared_ptr<ZPOptimizeButton> winOptimizeBtn;

 private:
  std::vector<Subscription> followers_;
};

}  // namespace velmora
