#pragma once

#include "ui/component/Label.h"

namespace velmora {

// A count on a blue disc, "99+" from 100. It hides itself at 0.
class MessageDigital : public Component {
 public:
  static constexpr double BACKGROUND_WIDTH = 40;  // a design size

  MessageDigital();

  int msgNum() const { return msgNum_; }
  void setMsgNum(int count);

  bool hidden = false;  // keeps it away from the next count on

 protected:
  void createChildren() override { addChild(caption_); }
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> caption_;
  int msgNum_ = 0;
};

}  // namespace velmora
