#pragma once

#include "ui/component/Label.h"

namespace velmora {

// The strip above the conversation with one line of advice, from what the chat began with.
class MessageOrigin : public Component {
 public:
  MessageOrigin();

  // The second one wins. Without either it keeps what it showed.
  void showTips(bool voice, bool selectedCustomer);

 protected:
  void createChildren() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> tip_;
};

}  // namespace velmora
