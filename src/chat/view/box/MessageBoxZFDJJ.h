#pragma once

#include "chat/view/box/AutoCountDownLabel.h"
#include "chat/view/box/MessageBoxCommon.h"

namespace velmora {

// A house-requirement order: an ordinary message, and beside its bubble the time that is left to answer it.
class MessageBoxZFDJJ : public MessageBoxCommon {
 protected:
  void commitProperties() override;
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<AutoCountDownLabel> countDown_ = add<AutoCountDownLabel>();
};

}  // namespace velmora
