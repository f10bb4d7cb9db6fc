#pragma once

#include "zp/optimize/OptimizeScreen.h"

namespace velmora {

// Shows the progress while the server optimises jobs. When that has ended, the screen with the result replaces this
// one. If the recruiter has left before, the desk only says whether the optimisation has succeeded.
class ZPInOptimizeView : public OptimizeScreen {
 public:
  explicit ZPInOptimizeView(ZPStepType mode);
};

// Shows the result of the optimisation run that has just ended. Every way back leads to the desk.
class ZPOptimizationDoneView : public OptimizeScreen {
 public:
  ZPOptimizationDoneView();

  void leave() override;

 private:
  void addNote(const QString& text);
  void addSection(const QString& name, const QList<ZPJobVO>& jobs);
};

}  // namespace velmora
