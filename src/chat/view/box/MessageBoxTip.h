#pragma once

#include "chat/view/box/MessageBoxBase.h"
#include "ui/component/Label.h"

namespace velmora {

// Shows a notice of the app between the messages. It has no bubble, and takes the whole width that it may have.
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
