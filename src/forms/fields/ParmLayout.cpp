/*
 * Lays out a form as white blocks that hold rows, and rows that hold captions and fields. Each
 * part picks its own keys out of setProperty() and then passes the key on to FormPart. A row also
 * forwards taps on its free space or its texts to its field, and paints its own bottom line.
 */
#include "forms/fields/ParmLayout.h"

#include "forms/fields/ParmComboBox.h"
#include "forms/fields/ParmTextInput.h"
#include "ui/styles/views/LabelStyles.h"

namespace velmora {
namespace {

constexpr double GAP_IN_ROW = 16;

}  // namespace

IndependentGroup::IndependentGroup() {
  setPercentWidth(100);
  setGap(0);
  setBackgroundColor(0xFFFFFF);
}

void IndependentGroup::setProperty(const QString& key, const QString& value) {
  // Only a number other than 0 counts as true; a text such as "true" is read as 0.
  if (key == "isOptional") isOptional = value.toUInt() != 0;
  if (key == "needHide") needHide = value.toUInt() != 0;
  FormPart::setProperty(key, value);
}

GroupItem::GroupItem() {
  fillWidth(HEIGHT);
  setPadding(MARGIN, 0);
  setGap(GAP_IN_ROW);
  setVerticalAlign(BoxLayout::MIDDLE);
  addEventListener(TouchEvent::CLICK, listener(this, &GroupItem::onTap));
}

// Treats a tap beside the row's combo box or text field like a tap on it. Does nothing if the row has several fields.
void GroupItem::onTap(TouchEvent& tap) {
  // A field handles taps on itself. This test also drops the click sent below, should it bubble
  // back up to the row.
  if (tap.target() != this && !dynamic_cast<ParmLabel*>(tap.target())) return;
  Element* field = nullptr;
  for (int at = 0; at < numChildren(); ++at) {
    Element* const part = childAt(at).get();
    // Captions and units are form parts too, but not fields.
    if (!dynamic_cast<FormPart*>(part) || dynamic_cast<ParmLabel*>(part)) continue;
    // The exchange yields the field found before, so a second field ends the search without any
    // action.
    if (std::exchange(field, part)) return;
  }
  if (dynamic_cast<ParmComboBox*>(field)) field->dispatchEvent(TouchEvent(TouchEvent::CLICK, tap.at()));
  if (auto* const input = dynamic_cast<ParmTextInput*>(field)) input->setFocus();
}

void GroupItem::setProperty(const QString& key, const QString& value) {
  // Base 0 accepts both "0xCCC5C0" and decimal numbers. The mask removes the alpha bits.
  if (key == "borderColor") borderColor_ = value.toUInt(nullptr, 0) & RGB_MASK;
  if (key == "borderThickness") borderThickness_ = sizeOf(value).value_or(borderThickness_);
  FormPart::setProperty(key, value);
}

void GroupItem::drawBackground(double width, double height) {
  // A thin line is raised to at least one pixel so that it stays visible; a thickness of 0 draws
  // none.
  const double thickness = borderThickness_ > 0 ? std::max(borderThickness_, fromPixels(1)) : 0;
  graphics().clear();
  graphics().beginFill(0, 0);  // transparent, but it makes the whole row receive touches
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(borderColor_);
  graphics().drawRect(0, height - thickness, width, thickness);
}

ParmLabel::ParmLabel() : Label(views::PostLabelStyle) {}

void ParmLabel::setProperty(const QString& key, const QString& value) {
  if (key == "text") setText(value);
  FormPart::setProperty(key, value);
}

}  // namespace velmora
