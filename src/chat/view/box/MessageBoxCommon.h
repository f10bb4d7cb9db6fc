#pragma once

#include "chat/view/box/IMRichTextArea.h"
#include "chat/view/box/MessageBoxBase.h"
#include "chat/view/box/MsgPicDisplayer.h"
#include "chat/view/box/MsgVoiceDisplayer.h"

namespace velmora {

// Shows an ordinary message: its text, below that its pictures, and its voice recording.
class MessageBoxCommon : public MessageBoxBase {
 public:
  MessageBoxCommon();

  const std::shared_ptr<IMRichTextArea> text = add<IMRichTextArea>();
  std::vector<std::shared_ptr<MsgPicDisplayer>> pictures;
  std::shared_ptr<MsgVoiceDisplayer> voice;  // null if the message has no recording

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

 private:
  void showText();
  void showPictures();
  void showVoice();
  std::vector<Element*> parts() const;
  // The padding above and below is smaller than at the sides, because lines of text already have some space there.
  double paddingX() const { return padding + 6; }
  double paddingY() const { return padding - 4; }
  void onTap(TouchEvent&);
  void onLink(LinkEvent& event);
  void onPicture(TouchEvent& event);
};

}  // namespace velmora
