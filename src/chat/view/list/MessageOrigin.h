#pragma once

#include <QtCore/QUrl>

#include "ui/component/Label.h"

namespace velmora {

struct MsgOriginData;

// The strip above the conversation with one line of advice, from what the chat began with. A tap opens the page from
// which the partner wrote.
class MessageOrigin : public Component {
 public:
  MessageOrigin();

  // The second one wins. Without either it keeps what it showed.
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
