#pragma once

#include "chat/view/box/ConcessionMark.h"
#include "chat/view/box/MessageBoxBase.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

class PostChatVo;

// Shows the card of a post of any trade: why it was sent, its picture, its title and a line of facts. A tap opens the
// post's web page.
class MessageBoxPost : public MessageBoxBase {
 public:
  MessageBoxPost();

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  const PostChatVo& card() const;
  double room() const { return ownerW - 3 * padding; }
  double pictureTop() const;

  const std::shared_ptr<Label> head_, title_, facts_, read_;
  const std::shared_ptr<BitmapImage> defaultPicture_;
  const std::shared_ptr<Picture> picture_;  // covers the default picture once it is loaded
  const std::shared_ptr<ConcessionMark> mark_;
};

}  // namespace velmora
