#pragma once

#include "zp/optimize/OptimizeScreen.h"

namespace velmora {

// A run as it goes through its kinds. Its result takes this screen's place; a recruiter who leaves sees it on the desk.
class ZPInOptimizeView : public OptimizeScreen {
 public:
  explicit ZPInOptimizeView(ZPStepType mode);
};

// What the server did in the run that has just ended. Every way back leads to the desk.
class ZPOptimizationDoneView : public OptimizeScreen {
 public:
  ZPOptimizationDoneView();

  void leave() override;

 private:
  void addNote(const QString& text);
  void addSection(const QString& name, const QList<ZPJobVO>& jobs);
};

}  // namespace velmora
