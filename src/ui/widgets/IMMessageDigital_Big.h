#pragma once

#include "ui/component/Label.h"

namespace velmora {

// The red badge of a list row: an unread count, or a plain dot once its digits are hidden. It hides itself at 0.
class IMMessageDigital_Big : public Component {
 public:
  IMMessageDigital_Big();

  int messageNumber() const { return messageNumber_; }
  void setMessageNumber(int number);
  void hideTheInfo() { digits_->setVisible(false); }
  void showTheInfo() { digits_->setVisible(true); }

 protected:
  void createChildren() override { addChild(digits_); }
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  bool wide() const { return messageNumber_ > 99; }

  const std::shared_ptr<Label> digits_;
  int messageNumber_ = 0;
};

}  // namespace velmora
