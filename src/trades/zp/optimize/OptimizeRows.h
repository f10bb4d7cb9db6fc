#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// One line of the optimisation's screens: a text, room for a sign at its right end, and a hair line above it.
class OptimizeLine : public Group {
 public:
  OptimizeLine(const Style& style, const QString& text);

  const std::shared_ptr<Label> label;

  void setSign(const QString& source);
  // Gray, before the sign.
  void addRemark(const QString& text);
  void onTap(std::function<void()> tapped);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<RichBitmapImage> sign_;
};

// A line with a tick, which its owner sets.
class ZPCheckboxBtn : public OptimizeLine {
 public:
  using OptimizeLine::OptimizeLine;

  void setChecked(bool checked) {
    setSign(checked ? "resource3_0/zp/icon_checked.png" : "resource3_0/zp/icon_check.png");
  }
};

// The lines of some jobs. The first three show, and the others are made when "查看全部" is tapped.
class FoldedJobs : public VGroup {
 public:
  using AddLine = std::function<void(Container& to, qsizetype index)>;

  FoldedJobs(qsizetype count, const AddLine& addLine);

  std::function<void()> onShowAll = [] {};
};

}  // namespace velmora
