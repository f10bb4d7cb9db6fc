#pragma once

#include <QtCore/QUrl>

#include "ui/component/Label.h"

namespace velmora {

struct MsgOriginData;

// The strip above the messages, with a line of advice for the merchant. A tap opens the web page from which the partner
// wrote, if it is known.
class MessageOrigin : public Component {
 public:
  MessageOrigin();

  // Shows one line of advice: to answer soon, because the site has selected this customer (`selectedCustomer`), or else
  // to send voice messages (`voice`). If both are false, the text does not change.
  void showTips(bool voice, bool selectedCustomer);
  void setOriginObj(const MsgOriginData& page);

 protected:
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> tip_;
  QUrl link_;
};

}  // namespace velmora
