#pragma once

#include "ui/component/Label.h"

// The widgets of the desks whose names other rooms use for something else.
namespace velmora::widgets {

// The counter badge of a desk. It hides itself at 0.
class MessageDigital : public Component {
 public:
  MessageDigital();

  int count() const { return count_; }
  void setCount(int count);

 protected:
  void createChildren() override { addChild(label_); }
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
  int count_ = 0;
};

}  // namespace velmora::widgets
