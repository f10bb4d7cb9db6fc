#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The white box with round corners that every alert and dialog is made of.
class AlertPanel : public Group {
 public:
  static constexpr double ELLIPSE_SIZE = 40;

  AlertPanel();

 protected:
  void drawBackground(double width, double height) override;
};

// The buttons along its bottom edge, parted by hair lines from each other and from what is above them.
class AlertButtonRow : public HGroup {
 public:
  explicit AlertButtonRow(double height = 88);

  // How a button of the row looks; the outer ones are round at the corner of the panel.
  static Style buttonStyle(bool first, bool last);
  void addButton(const std::shared_ptr<Button>& button);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
