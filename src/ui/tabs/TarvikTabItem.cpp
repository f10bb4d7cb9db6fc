/*
 * Shows a tab with an icon, a caption and a dot, using the text styles from the navigator's
 * tabStyle. The setters only store a value and request an update. commitProperties() passes the
 * values to the children, and layoutContents() then places them by their preferred sizes, as icon
 * and caption can change with the selection.
 */
#include "ui/tabs/TarvikTabItem.h"

namespace velmora {

TarvikTabItem::TarvikTabItem() {
  fillParent();
}

void TarvikTabItem::setText(const QString& text) {
  if (text == text_) return;
  text_ = text;
  invalidateProperties();
  invalidateDisplayList();
}

void TarvikTabItem::setSelected(bool selected) {
  // Selecting the same state again costs nothing, which matters as the navigator calls this on
  // each of its items at every switch.
  if (std::exchange(selected_, selected) != selected) invalidateProperties();
}

void TarvikTabItem::setShowFlag(bool show) {
  if (std::exchange(showFlag_, show) == show) return;
  invalidateProperties();
  invalidateDisplayList();
}

void TarvikTabItem::createChildren() {
  Component::createChildren();
  picture_ = add<RichBitmapImage>();
  caption_ = add<Label>();
  flag_ = add<Element>();
  mouseChildren = false;
  // Places the parts again when the picture has loaded, since the caption is below it.
  picture_->addEventListener(RESIZE, Listener(bound([this](EventObject&) { invalidateDisplayList(); })));
}

void TarvikTabItem::commitProperties() {
  Component::commitProperties();
  // Without a style, nothing reaches the children, not even the text.
  if (!style()) return;
  const Style* const look = selected_ ? style()->selectedTextStyle : style()->normalTextStyle;
  caption_->setText(text_);
  if (look) caption_->setStyle(*look);
  picture_->setSource(selected_ ? selectedIcon : normalIcon);
  flag_->setVisible(showFlag_);
  invalidateDisplayList();
}

void TarvikTabItem::layoutContents(double w, double h) {
  const double gap = 4;
  const double pw = getElementPreferredWidth(*picture_), ph = getElementPreferredHeight(*picture_);
  const double lw = getElementPreferredWidth(*caption_), lh = getElementPreferredHeight(*caption_);
  // Centres picture, gap and caption as one block. In an item of 160 x 98 with a picture of 50 x
  // 50 and a caption 24 high, the block is 78 high, so the picture is at (55, 10), the caption at
  // y = 64 and the dot at (93, 4), over the picture's top right corner.
  const double x = (w - pw) / 2, y = (h - (ph + lh + gap)) / 2;
  setElementSize(*picture_, pw, ph);
  setElementPosition(*picture_, x, y);
  setElementSize(*caption_, lw, lh);
  setElementPosition(*caption_, (w - lw) / 2, y + ph + gap);
  setElementPosition(*flag_, x + pw - 12, y - 6);
}

void TarvikTabItem::drawBackground(double w, double h) {
  graphics().drawGround(w, h, 0xFFFFFF, 0);
  const double radius = 10;
  // Clears the former dot first, as drawing adds to what is there.
  flag_->graphics().clear();
  flag_->graphics().lineStyle(1, 0x40352D);
  flag_->graphics().beginFill(0xFF5A00);
  flag_->graphics().drawCircle(radius, radius, radius);
}

}  // namespace velmora
