/*
 * Asks the user for a text in a pop-up with a title, a text area and two buttons. The constructor
 * creates the parts and connects their events, `createChildren()` lays them out, and
 * `initElement()` fills in the title and the two callbacks. A tap on either button closes all
 * pop-ups before its callback runs. While the soft keyboard is open, only the child `total` moves,
 * so the dialog's own position stays as it was. `DIYAlertView` reuses all this and adds a prompt
 * line above the text area.
 */
#include "ui/alerts/InputAlertView.h"

#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr double BUTTON_HEIGHT = 80;
constexpr double PROMPTED_TOP = 32, PROMPTED_GAP = 14;
constexpr Style TITLE{
    .color = 0x40352D, .size = 32, .fontName = fonts::MEDIUM, .textfieldautosize = "center", .maxLines = 2};
constexpr Style PROMPT{.color = 0x99928D, .size = 28, .fontName = fonts::LIGHT};

// The grey box behind the text area, which shows the user where to write.
class FieldBox : public Group {
 protected:
  void drawBackground(double width, double height) override { graphics().drawRoundGround(width, height, 16, 0xF5F2F0); }
};

}  // namespace

InputAlertView::InputAlertView(double width, double height)
    : titleLabel(std::make_shared<Label>(TITLE, "标题区域")),
      content(std::make_shared<IMTextArea>()),
      okButton(std::make_shared<Button>(AlertButtonRow::buttonStyle(false, true), "确定")),
      cancelButton(std::make_shared<Button>(AlertButtonRow::buttonStyle(true, false), "取消")),
      total(std::make_shared<AlertPanel>()),
      column(std::make_shared<VGroup>()) {
  setSize(width, height);
  content->im_FontSize(28);
  content->im_FontColor(0x40352D);
  okButton->addEventListener(TouchEvent::CLICK, listener(this, &InputAlertView::onOkClick));
  cancelButton->addEventListener(TouchEvent::CLICK, listener(this, &InputAlertView::onCancelClick));
  addEventListener(Stage::SOFT_KEYBOARD_ACTIVATE, listener(this, &InputAlertView::onKeyboardOpen));
  addEventListener(Stage::SOFT_KEYBOARD_DEACTIVATE, [this](EventObject&) { moveTotal(0); });
}

void InputAlertView::createChildren() {
  AlertPanel::createChildren();
  total->fillParent();
  addElement(total);

  column->setSides(24);
  column->setTop(14);
  // The button row is a sibling of the column at the bottom of `total`, so the column must end
  // above it: 80 for the buttons and 16 of space leave 96 free.
  column->setBottom(BUTTON_HEIGHT + 16);
  column->setGap(8);
  titleLabel->setPercentWidth(100);
  column->addElement(titleLabel);
  const auto box = column->add<FieldBox>();
  box->fillParent();
  content->im_scaleLeft(14);
  content->im_scaleRight(14);
  content->im_scaleTop(8);
  content->im_scaleBottom(8);
  box->addElement(content);
  total->addElement(column);

  const auto buttons = total->add<AlertButtonRow>(BUTTON_HEIGHT);
  buttons->setBottom(0);
  buttons->addButton(cancelButton);
  buttons->addButton(okButton);
}

void InputAlertView::creationComplete() {
  AlertPanel::creationComplete();
  content->setFocus();
}

void InputAlertView::initElement(const QString& title, std::function<void(const QString&)> onOk,
                                 std::function<void()> onCancel) {
  titleLabel->setText(title);
  titleLabel->setShown(!title.isEmpty());
  onOk_ = std::move(onOk);
  onCancel_ = std::move(onCancel);
}

void InputAlertView::onOkClick(EventObject&) {
  const QString text = content->text();
  // Text and callback are copied to locals first, because closing the pop-ups can release this
  // dialog. After `cleanPool()`, no member may be used here.
  const auto onOk = onOk_;
  PopUpManager::getInstance().cleanPool();
  if (onOk) onOk(text);
}

void InputAlertView::onCancelClick(EventObject&) {
  const auto onCancel = onCancel_;
  PopUpManager::getInstance().cleanPool();
  if (onCancel) onCancel();
}

void InputAlertView::onKeyboardOpen(EventObject&) {
  if (!stage()) return;
  const double top = stage()->softKeyboardRect().top();
  // For example, with y 300, height 240, a margin of 10 and a keyboard top of 500, the overlap is
  // 50, so `total` moves to -50. Since `y()` does not change with `total`, a repeated event gives
  // the same target and the shifts do not add up.
  const double overlap = y() + height() + fromPixels(20) - top;
  if (overlap > 0 && top > 0) moveTotal(-overlap);
}

void InputAlertView::moveTotal(double y) {
  // The motion begins at the current place of `total`, so a keyboard that closes halfway through
  // the upward move causes no jump.
  motion_.run(total->y(), y, {0.3}, [this](double at) { total->setY(at); });
}

DIYAlertView::DIYAlertView() : InputAlertView(NONE, 420) {
  setSides(50);
}

void DIYAlertView::createChildren() {
  // The base class must fill the column first. It then holds the title at index 0 and the field
  // box at index 1, so inserting at 1 puts the prompt between them.
  InputAlertView::createChildren();
  column->setTop(PROMPTED_TOP);
  column->setGap(PROMPTED_GAP);
  // `promptInfo` is read only here, so a later change does not reach the label.
  const auto prompt = std::make_shared<Label>(PROMPT, promptInfo);
  prompt->setPercentWidth(100);
  column->addElementAt(prompt, 1);
}

}  // namespace velmora
