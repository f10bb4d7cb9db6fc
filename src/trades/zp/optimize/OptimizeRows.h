#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A line on the optimisation screens: a text, a thin line above it, and an icon at the right end if setSign() has set
// one.
class OptimizeLine : public Group {
 public:
  OptimizeLine(const Style& style, const QString& text);

  const std::shared_ptr<Label> label;

  void setSign(const QString& source);
  // Adds a gray text to the left of the icon.
  void addRemark(const QString& text);
  void onTap(std::function<void()> tapped);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<RichBitmapImage> sign_;
};

// A line with a box. A tap does not tick it by itself: the owner calls setChecked().
class ZPCheckboxBtn : public OptimizeLine {
 public:
  using OptimizeLine::OptimizeLine;

  void setChecked(bool checked) {
    setSign(checked ? "resource3_0/zp/icon_checked.png" : "resource3_0/zp/icon_check.png");
  }
};

// Shows one line for each job. At first there are three; a tap on "查看全部" (show all) adds the others.
class FoldedJobs : public VGroup {
 public:
  using AddLine = std::function<void(Container& to, qsizetype index)>;

  FoldedJobs(qsizetype count, const AddLine& addLine);

  std::function<void()> onShowAll = [] {};
};

}  // namespace velmora
