#pragma once

#include "chat/view/box/MessageBoxBase.h"
#include "ui/component/Label.h"

namespace velmora {

// A notice of the window itself between the messages. It is as wide as it may be, and has no bubble.
class MessageBoxTip : public MessageBoxBase {
 public:
  MessageBoxTip();

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  double room() const { return ownerW - 2 * padding; }

  const std::shared_ptr<TextLabel> label_ = add<TextLabel>();
};

}  // namespace velmora
