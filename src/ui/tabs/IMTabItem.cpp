/*
 * Shows a tab as a picture above a caption, with a dot for news. Changes of the selection or of a
 * public property only mark the item as outdated. commitProperties() then passes the values to the
 * children and requests a redraw, in which drawBackground() picks the colour for the current
 * state.
 */
#include "ui/tabs/IMTabItem.h"

namespace velmora {

void IMTabItem::setSelected(bool selected) {
  selected_ = selected;
  invalidateProperties();
}

void IMTabItem::createChildren() {
  Group::createChildren();
  const auto column = add<VGroup>();
  column->setGap(4);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  column->centerInParent();
  picture_ = column->add<BitmapImage>();
  caption_ = column->add<IMLabel>();
  mark_ = add<Element>();
  mark_->setRight(20);
  mark_->setTop(6);
  mark_->graphics().beginFill(0xFF5A00);
  mark_->graphics().drawCircle(7, 7, 7);
  mouseChildren = false;
  const auto follow = [this](auto&... fields) {
    (follow_.push_back(fields.addNotifier([this] { invalidateProperties(); })), ...);
  };
  // A QPropertyNotifier stops notifying once it is destroyed, so follow_ has to keep them for as
  // long as the item lives.
  follow(normalBackgroundColor, selectedBackgroundColor, myBackgroundAlpha, normalImg, selectedImg, iconText,
         iconTextSize, iconTextColorNormal, iconTextColorSelected, newsNum);
}

void IMTabItem::creationComplete() {
  // One missing colour is enough to hide the background in both states.
  if (normalBackgroundColor == 0u || selectedBackgroundColor == 0u) myBackgroundAlpha = 0;
  Group::creationComplete();
}

void IMTabItem::commitProperties() {
  Group::commitProperties();
  const QString source = selected_ ? selectedImg : normalImg;
  // Sets the source only if it differs from the last one, so that other changes, such as a new
  // caption, do not set the picture again.
  if (std::exchange(shown_, source) != source) picture_->setSource(source);
  // Without a picture, the caption alone is centred.
  picture_->setIncludeInLayout(!source.isEmpty());
  caption_->setText(iconText);
  caption_->im_FontSize(iconTextSize);
  caption_->setColor(selected_ ? iconTextColorSelected : iconTextColorNormal);
  mark_->setVisible(newsNum > 0);
  invalidateDisplayList();
}

void IMTabItem::drawBackground(double width, double height) {
  graphics().drawGround(width, height, selected_ ? selectedBackgroundColor : normalBackgroundColor, myBackgroundAlpha);
}

}  // namespace velmora
