#pragma once

#include "chat/message/MsgItem.h"
#include "chat/view/box/DynamicImage.h"
#include "runtime/BusyIndicator.h"
#include "ui/component/Label.h"

namespace velmora {

// The voice of a message: its length and waves that run while it plays, or what went wrong. It follows the voice's
// status. Longer voices are wider.
class MsgVoiceDisplayer : public Component {
 public:
  explicit MsgVoiceDisplayer(const std::shared_ptr<MsgVoiceData>& voice);

  const std::shared_ptr<MsgVoiceData> myMsgVoiceItem;
  const std::shared_ptr<BusyIndicator> busy;
  const std::shared_ptr<DynamicImage> animation;
  const std::shared_ptr<Label> warning, tip;

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

 private:
  bool isOwn() const { return myMsgVoiceItem->voiceType == MsgVoiceData::OWN; }

  QPropertyNotifier follow_;
};

// The tap on a voice. The message list tells it, and does not bubble.
class MsgVoiceClickEvent : public EventObject {
 public:
  static constexpr char CLICK[] = "clickVoice";

  MsgVoiceClickEvent() : EventObject(CLICK) {}
  std::shared_ptr<MsgVoiceDisplayer> clickMsgVoice;
};

}  // namespace velmora
