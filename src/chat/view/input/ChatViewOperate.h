#pragma once

#include "chat/view/input/ChatTab.h"
#include "chat/voice/IMVoiceEvent.h"
#include "runtime/TextField.h"

namespace velmora {

// The input bar of the chat: a field that grows with its text, or a button to talk, and the panel below that the round
// button opens. It times the press on the talk button and tells each step as an IMVoiceEvent.
//
// The send button, and on a desktop the return key, send IMMessageEvent::SEND_MSG with the text. Whoever takes the text
// empties the field.
class ChatViewOperate : public Component {
 public:
  static constexpr char TEXT[] = "text", VOICE[] = "voice";
  static constexpr double HEIGHT = 100;  // alone, with one line of text
  static constexpr int MOST_LINES = 5;   // then its text scrolls
  static constexpr qint64 SHORTEST_MS = 1000, LONGEST_MS = 30000;

  ChatViewOperate();

  const QString& currentState() const { return state_; }
  void setCurrentState(const QString& state);
  void setCurrentStateToText() { setCurrentState(TEXT); }
  bool isEditSendMsg() const { return isEditSendMsg_; }
  // Off, nothing can be sent; typing goes on.
  void setMsgInputTxtEditable(bool editable);

  // The height that bar and panel may take together: the field shows fewer lines rather than outgrow it.
  void setRoom(double height);

  // He types or talks: nothing may move under his finger.
  bool isInUse() const { return pressed_ || msgInputTxt->focused(); }

  bool chatTabShown() const { return myChatTab->visible(); }
  void showChatTab() { setChatTabShown(true); }
  void hideChatTab() { setChatTabShown(false); }
  // Points out the listings that he could send.
  void showInfosTip();

  // In place of what stands in the field.
  void setText(const QString& text);
  void addFaceHandle(const QString& text);
  void addReplyHandle(const QString& text);

  // The recorder runs, or did not start.
  void voiceIsReady();
  void voiceCloseHandler();
  qint64 voiceRecordTime = 0;  // ms, of the recording that runs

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
  QString typed_;  // what stands in the field
  double room_ = qInf();
  bool isEditSendMsg_ = true;
  bool pressed_ = false;  // the talk button is held, and a recording wanted
  bool timing_ = false;
  qint64 startTicks_ = 0;
  Subscription frames_;
};

}  // namespace velmora
