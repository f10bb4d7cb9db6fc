#pragma once

#include "chat/view/box/AutoCountDownLabel.h"
#include "chat/view/box/MessageBoxCommon.h"

namespace velmora {

// Shows a customer's order for a house like an ordinary message, and beside its bubble the time left to answer it.
class MessageBoxZFDJJ : public MessageBoxCommon {
 protected:
  void commitProperties() override;
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<AutoCountDownLabel> countDown_ = add<AutoCountDownLabel>();
};

}  // namespace velmora
