#pragma once

#include <QtCore/QUrl>

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

struct MsgOriginData;

// The strip above the conversation: a line of advice, from what the chat began with, and the page from which the
// partner wrote. It shows once it has one of them.
class MessageOrigin : public Component {
 public:
  MessageOrigin();

  // The second one wins.
  void showTips(bool voice, bool selectedCustomer);
  // A tap opens the page.
  void setOriginObj(const MsgOriginData& page);

 protected:
  void createChildren() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  void show(Label& line, const QString& text);
  double heightOf(const Label& line) const;

  const std::shared_ptr<Label> tip_, page_;
  const std::shared_ptr<BitmapImage> arrow_;
  QUrl link_;
};

}  // namespace velmora
