/*
 * Runs the input bar in two modes, text and voice, which setCurrentState() switches by showing one
 * set of controls and hiding the other. A text goes from the field through send() to the listener;
 * replies and emoticons chosen in the panel come back through onReply() and onFace() into the
 * field. A recording goes from beginPress() through voiceIsReady() and frame() to endPress(), with
 * pressed_ and timing_ telling how far it is. The bar's height follows the text: fieldHeight()
 * feeds barHeight(), on which measure(), the layout and the background rely.
 */
#include "chat/view/input/ChatViewOperate.h"

#include "events/ViewEvents.h"
#include "model/FaceCodes.h"
#include "runtime/Frames.h"
#include "runtime/Stage.h"

namespace velmora {
namespace {

// Sizes in design units (see runtime/Units.h).
constexpr double MARGIN = 12, BUTTON = 72, SEND_WIDTH = 108, FIELD_AIR = 15;

constexpr Style SEND_TEXT{.color = 0xFFFFFF, .size = 32, .fontName = fonts::LIGHT};
constexpr Style SEND = rounded({.normalBackgroundColor = 0xFFAF24,
                                .downBackgroundColor = 0xD6931E,
                                .disableBackgroundColor = 0xD9D2C9,
                                .ellipseSize = 20,
                                .textStyle = &SEND_TEXT});
constexpr Style TALK_TEXT{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT};
constexpr Style TALK = buttonStyle(0xFFFFFF, 0xE0DACE, TALK_TEXT);

constexpr char TO_TALK[] = "按住说话", TO_END[] = "松开结束";

#ifdef Q_OS_ANDROID
constexpr bool RETURN_SENDS = false;
#else
constexpr bool RETURN_SENDS = true;
#endif

// A button with an icon. It can be tapped anywhere in its square.
class SignButton : public ButtonBase {
 public:
  explicit SignButton(const QString& picture) : picture_(add<BitmapImage>(picture)) { mouseChildren = false; }

 protected:
  void layoutContents(double width, double height) override {
    picture_->setAlpha(state() == BUTTON_DOWN ? 0.5 : 1);
    setElementSize(*picture_, NONE, NONE);
    setElementPosition(*picture_, std::round((width - picture_->width()) / 2),
                       std::round((height - picture_->height()) / 2));
  }
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  const std::shared_ptr<BitmapImage> picture_;
};

}  // namespace

ChatViewOperate::ChatViewOperate()
    : changeChatTabBtn(add<SignButton>("resource3_0/chat/more.png")),
      voiceBtn(add<SignButton>("resource3_0/chat/voice.png")),
      textBtn(add<SignButton>("resource3_0/chat/keyboard.png")),
      msgInputTxt(add<TextField>(TextField::MANY_LINES)),
      sendMsgBtn(add<Button>(SEND, "发送")),
      msgVoiceBtn(add<Button>(TALK, TO_TALK)),
      myChatTab(add<ChatTab>()) {
  TextStyle text;
  text.fontName = fonts::LIGHT;
  text.sizePx = 32;
  text.lineHeightPx = 44;
  text.color = 0xFF40352D;
  msgInputTxt->setStyle(text);
  msgInputTxt->setPadding(QMarginsF(16, 13, 16, 13));
  msgInputTxt->setRule(&TextRules::returnEnters, RETURN_SENDS);
  msgInputTxt->setRule(&TextRules::returnKeyLabel, isIOS ? "done" : "send");
  msgInputTxt->addEventListener(EventObject::CHANGE, listener(this, &ChatViewOperate::onType));
  msgInputTxt->addEventListener(TextField::ENTER, listener(this, &ChatViewOperate::send));
  msgInputTxt->addEventListener(Stage::FOCUS_IN, listener(this, &ChatViewOperate::onFocus));
  sendMsgBtn->addEventListener(TouchEvent::CLICK, listener(this, &ChatViewOperate::send));
  voiceBtn->addEventListener(TouchEvent::CLICK, listener(this, &ChatViewOperate::onModeButton));
  textBtn->addEventListener(TouchEvent::CLICK, listener(this, &ChatViewOperate::onModeButton));
  changeChatTabBtn->addEventListener(TouchEvent::CLICK, listener(this, &ChatViewOperate::onPanelButton));
  // OUT ends a press as UP does, so that a finger sliding off the button does not leave it open.
  // If both arrive, endPress() sends nothing for the second, since pressed_ is false by then.
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    msgVoiceBtn->addEventListener(type, listener(this, &ChatViewOperate::onTalkButton));
  myChatTab->addEventListener(ReplyListEvent::ONLISTCLICK, listener(this, &ChatViewOperate::onReply));
  myChatTab->addEventListener(FacePage::CHOSEN, listener(this, &ChatViewOperate::onFace));
  myChatTab->setVisible(false);
  setCurrentState(state_);
}

// Text or voice

void ChatViewOperate::setCurrentState(const QString& state) {
  state_ = state == VOICE ? VOICE : TEXT;
  const bool text = state_ == TEXT;
  for (const std::shared_ptr<Element>& part : std::initializer_list<std::shared_ptr<Element>>{voiceBtn, msgInputTxt})
    part->setVisible(text);
  sendMsgBtn->setVisible(text && !isIOS);  // on iOS, the keyboard's return key replaces this button
  textBtn->setVisible(!text);
  msgVoiceBtn->setVisible(!text);
  // isInUse() takes a focused field for typing, so a hidden field must give up the focus.
  if (!text && msgInputTxt->focused()) stage()->setFocus(nullptr);
  invalidateLayout();
}

void ChatViewOperate::onModeButton(EventObject& event) {
  if (event.currentTarget() == voiceBtn.get()) hideChatTab();
  setCurrentState(event.currentTarget() == voiceBtn.get() ? VOICE : TEXT);
}

void ChatViewOperate::onPanelButton(EventObject&) {
  setCurrentStateToText();
  // If the field kept the focus, a later tap into it would raise no FOCUS_IN, and onFocus() would
  // not close the panel.
  if (msgInputTxt->focused()) stage()->setFocus(nullptr);
  setChatTabShown(!chatTabShown());
}

void ChatViewOperate::setChatTabShown(bool shown) {
  if (myChatTab->visible() == shown) return;
  myChatTab->setVisible(shown);
  invalidateLayout();
}

void ChatViewOperate::showInfosTip() {
  myChatTab->setInfosTipShown(true);
  if (!isInUse()) showChatTab();
}

// Writing and sending a text

void ChatViewOperate::setMsgInputTxtEditable(bool editable) {
  isEditSendMsg_ = editable;
  sendMsgBtn->setDisable(!editable);
}

void ChatViewOperate::send(EventObject&) {
  // The return key comes here through TextField::ENTER, past the disabled send button, so the flag
  // has to be checked here too.
  if (!isEditSendMsg_) return;
  dispatchEvent(IMMessageEvent(IMMessageEvent::SEND_MSG, false, false, msgInputTxt->text()));
  // Return the focus to the text field. But if the panel with the emoticons is open, leave it open: the focus would
  // close it.
  if (!chatTabShown()) msgInputTxt->setFocus();
}

void ChatViewOperate::setText(const QString& text) {
  // typed_ is assigned before the field changes, so that a CHANGE event from this call shows
  // onType() no difference, and it deletes nothing.
  msgInputTxt->setText(typed_ = text);
  invalidateSize();
}

// Deletes the rest of an emoticon's code if its last character was deleted.
void ChatViewOperate::onType(EventObject&) {
  invalidateLayout();
  const QString before = std::exchange(typed_, msgInputTxt->text());
  const qsizetype at = std::ranges::mismatch(before, typed_).in1 - before.begin();
  // at is the first place where the old and the new text differ. Typing and longer deletions end
  // here, because taking one character out of the old text does not give the new one.
  if (QString(before).remove(at, 1) != typed_) return;
  for (const FaceCodes::Place& face : FaceCodes::in(before)) {
    // Suppose LENGTH were 4 and a code filled places 2 to 5: deleting place 5 gives at = 5, the
    // sum 2 + 4 equals 5 + 1, and places 2 to 4, the rest of the code, are selected and deleted.
    if (face.at + FaceCodes::LENGTH != at + 1) continue;
    msgInputTxt->selectRange(face.at, int(at));
    return msgInputTxt->insertText({});
  }
}

// The text must be a single code of LENGTH characters, because the fallback at the end removes it
// with that many backspaces.
void ChatViewOperate::addFaceHandle(const QString& text) {
  setCurrentStateToText();
  const auto numFaces = [this] { return FaceCodes::in(msgInputTxt->text()).size(); };
  msgInputTxt->insertText({});  // deletes the selected text
  // Counted after the selection is gone: if a selected emoticon were replaced by another, the
  // count would go from 1 to 1, and the new code would be taken for one that was not recognised.
  const size_t before = numFaces();
  msgInputTxt->insertText(text);
  if (numFaces() > before) return;
  // The emoticon's code has become part of a web address before it. Delete the code, and insert it again after a space.
  for (int i = 0; i < FaceCodes::LENGTH; ++i) msgInputTxt->pressKey(Qt::Key_Backspace);
  msgInputTxt->insertText(' ' + text);
}

void ChatViewOperate::addReplyHandle(const QString& text) {
  setCurrentStateToText();
  setText(msgInputTxt->text() + text);
  msgInputTxt->setFocus();
}

void ChatViewOperate::onReply(EventObject& event) {
  const auto* const told = dynamic_cast<ReplyListEvent*>(&event);
  // any_cast on a pointer gives null unless the data holds exactly this type, so the row must send
  // a shared pointer to QuickReply, not to Item.
  const auto* const reply = told ? std::any_cast<std::shared_ptr<QuickReply>>(&told->data) : nullptr;
  if (reply && *reply) addReplyHandle((*reply)->content);
}

void ChatViewOperate::onFace(EventObject& event) {
  if (const auto* const face = dynamic_cast<DataEvent<QString>*>(&event)) addFaceHandle(face->data);
}

// Recording a voice message

void ChatViewOperate::onTalkButton(TouchEvent& event) {
  event.type() == QLatin1StringView(TouchEvent::DOWN) ? beginPress() : endPress();
}

void ChatViewOperate::beginPress() {
  msgVoiceBtn->setText(TO_END);
  // timing_ stays true after a release until frame() or voiceCloseHandler() clears it. A press in
  // that gap changes the caption but asks for no new recording.
  if (timing_ || pressed_) return;
  pressed_ = true;
  dispatchEvent(IMVoiceEvent(IMVoiceEvent::READY));
}

void ChatViewOperate::voiceIsReady() {
  timing_ = true;
  // The time counts from here, not from the press. If the finger has been lifted by now, the first
  // frame() finds pressed_ false and stops the timing.
  startTicks_ = Clock::instance().ticks();
  voiceRecordTime = 0;
  frames_ = Frames::each([this] { frame(); });
}

void ChatViewOperate::voiceCloseHandler() {
  pressed_ = timing_ = false;
  msgVoiceBtn->setText(TO_TALK);
  frames_.end();
}

void ChatViewOperate::frame() {
  if (!pressed_) {
    timing_ = false;
    voiceRecordTime = 0;
    return frames_.end();
  }
  voiceRecordTime = Clock::instance().ticks() - startTicks_;
  if (voiceRecordTime < LONGEST_MS) return;
  // Cleared before the event, so that lifting the finger later sends no STOP after this QUIT.
  // Frames at 29990 and 30006 ms, say, send nothing and then a QUIT with 30006; the frame after
  // that resets the time.
  pressed_ = false;
  const auto voice = std::make_shared<MsgVoiceData>();
  voice->voiceDuration = voiceRecordTime;
  dispatchEvent(IMVoiceEvent(IMVoiceEvent::QUIT, voice));
}

void ChatViewOperate::endPress() {
  msgVoiceBtn->setText(TO_TALK);
  if (!std::exchange(pressed_, false)) return;
  // The time is that of the last frame(), not of the release itself: 999 ms gives SHORT, 1000 ms
  // gives STOP.
  if (voiceRecordTime < SHORTEST_MS) {
    dispatchEvent(IMVoiceEvent(IMVoiceEvent::SHORT));
    return;
  }
  const auto voice = std::make_shared<MsgVoiceData>();
  voice->voiceDuration = voiceRecordTime;
  dispatchEvent(IMVoiceEvent(IMVoiceEvent::STOP, voice));
}

// Layout

double ChatViewOperate::fieldLeft() const {
  return MARGIN + BUTTON;
}

double ChatViewOperate::fieldWidth(double width) const {
  const double send = sendMsgBtn->visible() ? SEND_WIDTH + MARGIN : 0;
  // At a width of 750 with the send button, 750 - 84 - (72 + 120 + 12) = 462 remain, and 582
  // without it. In a very narrow window the result stops at 0.
  return std::max(0.0, std::floor(width - fieldLeft() - (BUTTON + send + MARGIN)));
}

void ChatViewOperate::setRoom(double height) {
  if (std::exchange(room_, height) == height) return;
  invalidateLayout();
}

double ChatViewOperate::fieldHeight() const {
  const double one = HEIGHT - 2 * FIELD_AIR;
  // Without a width the text cannot be wrapped to count its lines, so the field keeps the height
  // of one line.
  if (state_ != TEXT || width() <= 0) return one;
  const double line = msgInputTxt->lineHeight();
  const double spareLines = std::floor((room_ - panelHeight() - HEIGHT) / line);
  // The height for one line is 100 - 30 = 70. With a room of 700, the panel open and lines of 44,
  // (700 - 457 - 100) / 44 = 3.25 gives 3 spare lines, so the field may grow to 70 + 132 = 202.
  // The initial infinite room_ is clamped to 4 spare lines.
  const double most = one + std::clamp(spareLines, 0.0, MOST_LINES - 1.0) * line;
  return std::clamp(msgInputTxt->heightFor(fieldWidth(width())), one, most);
}

double ChatViewOperate::barHeight() const {
  return std::round(fieldHeight() + 2 * FIELD_AIR);
}

void ChatViewOperate::measure() {
  setMeasuredSize(0, barHeight() + panelHeight());
}

// The buttons stay beside the last line while the field grows upwards.
void ChatViewOperate::layoutContents(double width, double) {
  const double bar = barHeight();
  const double left = fieldLeft(), wide = fieldWidth(width), field = fieldHeight();
  const double buttonTop = bar - HEIGHT + std::round((HEIGHT - BUTTON) / 2);
  for (const auto& mode : {voiceBtn, textBtn}) {
    setElementSize(*mode, BUTTON, BUTTON);
    setElementPosition(*mode, std::round(MARGIN / 2), buttonTop);
  }
  setElementSize(*msgInputTxt, wide, field);
  setElementPosition(*msgInputTxt, left, FIELD_AIR);
  setElementSize(*msgVoiceBtn, wide, field);
  setElementPosition(*msgVoiceBtn, left, FIELD_AIR);
  setElementSize(*changeChatTabBtn, BUTTON, BUTTON);
  setElementPosition(*changeChatTabBtn, left + wide + std::round(MARGIN / 2), buttonTop);
  const double send = SEND_WIDTH, high = HEIGHT - 2 * FIELD_AIR;
  setElementSize(*sendMsgBtn, send, high);
  setElementPosition(*sendMsgBtn, std::round(width - MARGIN - send), bar - HEIGHT + FIELD_AIR);
  setElementSize(*myChatTab, width, ChatTab::HEIGHT);
  setElementPosition(*myChatTab, 0, bar);
  // The field's height depends on the width, which may have changed since measure() ran, so a
  // differing height asks for a new measurement. The tolerance of 0.5 keeps tiny differences from
  // asking again and again.
  if (std::abs(preferredHeight() - bar - panelHeight()) > 0.5) invalidateSize();
}

void ChatViewOperate::drawBackground(double width, double) {
  graphics().drawGround(width, barHeight(), 0xF5F2F0);
  graphics().beginFill(0xE0DBD7);
  graphics().drawRect(0, 0, width, 1);
  if (state_ != TEXT) return;
  graphics().beginFill(0xFFFFFF);
  graphics().drawRoundRect(msgInputTxt->x(), msgInputTxt->y(), msgInputTxt->width(), msgInputTxt->height(), 20);
}

}  // namespace velmora
