/*
 * Builds a form line from a caption and a value label, to which an input or a chooser can be added
 * later. While editing, the framed input takes the place of the label. setText() writes to both,
 * but typed text stays in the input until setText() is called with it.
 */
#include "crm/card/CRMField.h"

#include "runtime/Stage.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double FIELD_PADDING = 18, FIELD_HEIGHT = 120, CAPTION_WIDTH = 100, FIELD_GAP = 14;
constexpr double FRAME_PADDING = 12, FRAME_CORNER = 12;
constexpr QRgb FIELD_GROUND = 0xFFFFFF, FIELD_LINE = 0xE5E1DE;
constexpr Style FIELD_VALUE{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .wordWrap = true};

std::shared_ptr<Label> addCaptionAndValue(HGroup& field, const QString& caption) {
  field.add<Label>(styles::GrayLabel_30, caption)->setWidth(CAPTION_WIDTH);
  return field.add<Label>(FIELD_VALUE);
}

}  // namespace

// label_ is const, so the helper has to create it in the initializer list. It adds the caption
// first, which puts it before the value.
CRMField::CRMField(const QString& caption) : label_(addCaptionAndValue(*this, caption)) {
  setPercentWidth(100);
  setMinSize(0, FIELD_HEIGHT);
  setPadding(MARGIN, FIELD_PADDING);
  setGap(FIELD_GAP);
  setVerticalAlign(BoxLayout::MIDDLE);
  label_->setPercentWidth(100);
}

void CRMField::setText(const QString& text) {
  label_->setText(text);
  if (field_) field_->setText(text);
}

void CRMField::setInput(const std::shared_ptr<Element>& input, const std::shared_ptr<TextField>& field) {
  field_ = field;
  frame_ = add<Group>();
  frame_->setPercentWidth(100);
  frame_->addElement(input);
  input->setSides(FRAME_PADDING);
  input->setTop(FRAME_PADDING);
  input->setBottom(FRAME_PADDING);
}

std::shared_ptr<TextInput> CRMField::addInput(const Style& style, const QString& prompt) {
  const auto input = std::make_shared<TextInput>(style, prompt);
  setInput(input, input->textField);
  return input;
}

void CRMField::setChooser(std::function<void()> choose) {
  arrow_ = add<BitmapImage>("resource3_0/icon/rightArrow.png");
  addEventListener(TouchEvent::CLICK, [this, choose = std::move(choose)](EventObject&) {
    // The arrow's visibility doubles as the editing flag, so no separate state has to be kept in
    // step.
    if (!arrow_->visible()) return;
    // This takes the focus from an input that is still being typed in before the choice starts.
    stage()->setFocus(nullptr);
    choose();
  });
}

void CRMField::setEditing(bool editing) {
  if (arrow_) arrow_->setShown(editing);
  // A field without an input keeps its label in both modes, as there is nothing to replace it.
  if (!frame_) return;
  frame_->setShown(editing);
  label_->setShown(!editing);
  // The border is part of the background and depends on the frame's visibility, so it must be
  // redrawn.
  invalidateDisplayList();
}

void CRMField::setBorderColor(QRgb color) {
  borderColor_ = color;
  invalidateDisplayList();
}

void CRMField::drawBackground(double width, double height) {
  graphics().clear();
  graphics().noLine();
  graphics().beginFill(FIELD_GROUND);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(FIELD_LINE);
  graphics().drawRect(MARGIN, height - 1, width - MARGIN, 1);
  graphics().endFill();
  if (!frame_ || !frame_->visible()) return;
  graphics().lineStyle(2, borderColor_);
  graphics().drawRoundRect(frame_->x(), frame_->y(), frame_->width(), frame_->height(), FRAME_CORNER);
}

}  // namespace velmora
