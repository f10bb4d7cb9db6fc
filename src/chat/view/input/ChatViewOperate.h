#pragma once

#include "chat/view/input/ChatTab.h"
#include "chat/voice/IMVoiceEvent.h"
#include "runtime/TextField.h"

namespace velmora {

// The input bar of the chat: a text field, or a button to record a voice message. Another button opens the panel below
// the bar.
//
// To send a text, the bar sends IMMessageEvent::SEND_MSG. The listener has to empty the field, and to ignore an empty
// text. For a voice message, the bar sends an IMVoiceEvent when the recording has to begin, and another when it has to
// end.
class ChatViewOperate : public Component {
 public:
  static constexpr char TEXT[] = "text", VOICE[] = "voice";
  static constexpr double HEIGHT = 100;  // height of the bar with one line of text, without the panel
  static constexpr int MOST_LINES = 5;   // a longer text scrolls
  static constexpr qint64 SHORTEST_MS = 1000, LONGEST_MS = 30000;

  ChatViewOperate();

  const QString& currentState() const { return state_; }
  void setCurrentState(const QString& state);
  void setCurrentStateToText() { setCurrentState(TEXT); }
  bool isEditSendMsg() const { return isEditSendMsg_; }
  // Sets whether the merchant can send texts. They can type in any case.
  void setMsgInputTxtEditable(bool editable);

  // Sets how high the bar and the panel may be together. If there is too little room, the text field shows fewer lines.
  void setRoom(double height);

  // Whether the merchant is typing or recording: then nothing may move under their finger.
  bool isInUse() const { return pressed_ || msgInputTxt->focused(); }

  bool chatTabShown() const { return myChatTab->visible(); }
  void showChatTab() { setChatTabShown(true); }
  void hideChatTab() { setChatTabShown(false); }
  // Opens the panel, with a tip that points at the tab for sending listings. If the merchant is typing or recording,
  // the panel stays closed, and the tip is usually not seen.
  void showInfosTip();

  void setText(const QString& text);
  void addFaceHandle(const QString& text);
  void addReplyHandle(const QString& text);

  // Call voiceIsReady() when the recorder runs, voiceCloseHandler() if it could not start or was cancelled.
  void voiceIsReady();
  void voiceCloseHandler();
  qint64 voiceRecordTime = 0;  // duration of the recording in ms

  const std::shared_ptr<ButtonBase> changeChatTabBtn, voiceBtn, textBtn;
  const std::shared_ptr<TextField> msgInputTxt;
  const std::shared_ptr<Button> sendMsgBtn, msgVoiceBtn;
  const std::shared_ptr<ChatTab> myChatTab;

 protected:
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;
  void removedFromStage() override { frames_.end(); }

 private:
  void setChatTabShown(bool shown);
  double barHeight() const;
  double panelHeight() const { return chatTabShown() ? ChatTab::HEIGHT : 0; }
  double fieldHeight() const;
  double fieldLeft() const;
  double fieldWidth(double width) const;
  void send(EventObject&);
  void onType(EventObject&);
  void onFocus(EventObject&) { hideChatTab(); }
  void onModeButton(EventObject& event);
  void onPanelButton(EventObject&);
  void onReply(EventObject& event);
  void onFace(EventObject& event);
  void onTalkButton(TouchEvent& event);
  void beginPress();
  void endPress();
  void frame();

  QString state_ = TEXT;
  QString typed_;  // copy of the field's text; after a change, onType() compares both to find what was deleted
  double room_ = qInf();
  bool isEditSendMsg_ = true;
  bool pressed_ = false;  // the merchant holds the talk button; false once the recording has failed or ended
  bool timing_ = false;
  qint64 startTicks_ = 0;
  Subscription frames_;
};

}  // namespace velmora
