#pragma once

#include "chat/view/box/IMRichTextArea.h"
#include "chat/view/box/MessageBoxBase.h"
#include "chat/view/box/MsgPicDisplayer.h"
#include "chat/view/box/MsgVoiceDisplayer.h"

namespace velmora {

// An ordinary message: its text, its pictures below, and its voice.
class MessageBoxCommon : public MessageBoxBase {
 public:
  MessageBoxCommon();

  const std::shared_ptr<IMRichTextArea> text = add<IMRichTextArea>();
  std::vector<std::shared_ptr<MsgPicDisplayer>> pictures;
  std::shared_ptr<MsgVoiceDisplayer> voice;  // null without one

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

 private:
  void showText();
  void showPictures();
  void showVoice();
  std::vector<Element*> parts() const;
  // Lines bring air of their own above and below.
  double paddingX() const { return padding + 6; }
  double paddingY() const { return padding - 4; }
  void onTap(TouchEvent&);
  void onLink(LinkEvent& event);
  void onPicture(TouchEvent& event);
};

}  // namespace velmora
