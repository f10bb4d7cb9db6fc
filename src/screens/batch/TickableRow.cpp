/*
 * Lays out a row with a post and keeps its tick box in step with the shared selection. The
 * constructor builds the tick box and the first line, derived classes add further labels, and
 * showPost() then fills in the title and the tick. The row only reads the selection: a change
 * there invalidates the row's properties, and a tap does not change a tick here.
 */
#include "screens/batch/TickableRow.h"

#include "screens/batch/ShownTitle.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double LAST_LINE_HEIGHT = 40, LAST_LINE_BOTTOM = 14, LAST_LINE_GAP = 14, FIRST_LINE_GAP = 20, TICK_ROOM = 68;
constexpr double TAG_PADDING = 8, TAG_CORNER = 8, LOCKED_TICK_ALPHA = 0.3;

}  // namespace

RowTag::RowTag() : infoTextView_(add<Label>(styles::WhiteLabel_26)) {
  setPadding(TAG_PADDING, 0);
  // Set after the general padding, so that this value for the bottom is the last one set.
  setPaddingBottom(2 * Label::INSET);
  infoTextView_->_fixLength = true;
}

void RowTag::show(const QString& text, QRgb ground) {
  setShown(!text.isEmpty());
  infoTextView_->setText(text);
  setBackgroundColor(ground);
}

void RowTag::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, TAG_CORNER, backgroundColor());
}

TickableRow::TickableRow(std::shared_ptr<const BatchSelection> selection)
    : Pressable(HEIGHT),
      selection_(std::move(selection)),
      following_(selection_->onChange([this] { invalidateProperties(); })),
      tick_(content->add<BitmapImage>()),
      text_(content->add<Group>()),
      firstLine_(text_->add<HGroup>()),
      titleTextView_(firstLine_->add<Label>(styles::BlackLabel_34_title)) {
  // A tap on a label or on the tick box thus counts as a tap on the row itself.
  mouseChildren = false;
  tick_->setMiddleLeft(MARGIN);
  text_->setRight(MARGIN);
  text_->setPercentHeight(100);
  firstLine_->setSides(0);
  firstLine_->setTop(TITLE_TOP);
  firstLine_->setGap(FIRST_LINE_GAP);
  firstLine_->setVerticalAlign(BoxLayout::MIDDLE);
  titleTextView_->_fixLength = true;
  // Takes the width that labels from addBesideTitle() leave free.
  titleTextView_->setPercentWidth(100);
}

std::shared_ptr<Label> TickableRow::addBesideTitle(const Style& style) {
  const auto label = firstLine_->add<Label>(style);
  label->_fixLength = true;
  return label;
}

std::shared_ptr<Label> TickableRow::addText(const Style& style, double top) {
  const auto label = text_->add<Label>(style);
  label->_fixLength = true;
  label->setTop(top);
  label->setRight(0);
  return label;
}

std::shared_ptr<HGroup> TickableRow::addLastLine() {
  const auto line = text_->add<HGroup>();
  line->setBottom(LAST_LINE_BOTTOM);
  line->setHeight(LAST_LINE_HEIGHT);
  line->setGap(LAST_LINE_GAP);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  return line;
}

void TickableRow::showPost(const QString& id, const QString& title, bool canBeTicked) {
  titleTextView_->setText(shownTitle(title));
  tick_->setVisible(selection_->areShown());
  text_->setLeft(textLeft());
  // The ground is drawn with textLeft(), which changes when batch mode starts or ends.
  invalidateDisplayList();
  // Outside batch mode the tick box is hidden, so its look does not matter.
  if (!selection_->areShown()) return;
  tick_->setAlpha(canBeTicked ? 1 : LOCKED_TICK_ALPHA);
  // The selection can still hold the id of a post that cannot be ticked now, so both conditions
  // are needed for a full tick box.
  tick_->setSource(canBeTicked && selection_->has(id) ? "resource3_0/icon/radioSelectd.png"
                                                      : "resource3_0/icon/radioNormal.png");
}

// Used for the text and for the ground, so that both move by TICK_ROOM together in batch mode.
double TickableRow::textLeft() const {
  return selection_->areShown() ? MARGIN + TICK_ROOM : MARGIN;
}

void TickableRow::drawBackground(double, double) {
  isPrompt() ? graphics().clear() : drawGround(PLAIN, textLeft());
}

}  // namespace velmora
