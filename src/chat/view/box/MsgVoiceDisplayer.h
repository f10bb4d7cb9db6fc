#pragma once

#include "chat/message/MsgItem.h"
#include "chat/view/box/DynamicImage.h"
#include "runtime/BusyIndicator.h"
#include "ui/component/Label.h"

namespace velmora {

// Shows a voice message: its duration and waves that move while it plays, or what went wrong. Updates with its status.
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

// The event for a tap on a voice message. The message list sends it, and it does not bubble up to the list's parents.
class MsgVoiceClickEvent : public EventObject {
 public:
  static constexpr char CLICK[] = "clickVoice";

  MsgVoiceClickEvent() : EventObject(CLICK) {}
  std::shared_ptr<MsgVoiceDisplayer> clickMsgVoice;
};

}  // namespace velmora
