#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The white box with round corners that alerts and most dialogs are made of.
class AlertPanel : public Group {
 public:
  static constexpr double ELLIPSE_SIZE = 40;

  AlertPanel();

 protected:
  void drawBackground(double width, double height) override;
};

// The row of buttons along the bottom edge of an alert. Hair lines separate the buttons from each other and from the
// content above them.
class AlertButtonRow : public HGroup {
 public:
  explicit AlertButtonRow(double height = 88);

  // Returns the style of a button in the row. The first and the last one are round at the corners of the panel.
  static Style buttonStyle(bool first, bool last);
  void addButton(const std::shared_ptr<Button>& button);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
