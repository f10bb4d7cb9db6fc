#pragma once

#include "chat/message/MsgItem.h"
#include "runtime/Clock.h"
#include "ui/component/Label.h"

namespace velmora {

// Shows the remaining time of a countdown: in whole hours, below an hour in minutes, below a minute in seconds. Hidden
// when it is over.
class AutoCountDownLabel : public Component {
 public:
  // LEAST_WIDTH fits beside the widest bubble in the narrowest window.
  static constexpr double LEAST_WIDTH = 112, MOST_WIDTH = 176, HEIGHT = 42;

  AutoCountDownLabel();
  void startWithTimer(const DJJCountDown& countDown);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
  Timer tick_;
};

}  // namespace velmora
