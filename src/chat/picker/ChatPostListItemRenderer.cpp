/*
 * Lays out one post and keeps its parts in step with the post and the selection. The constructor
 * builds the parts once, and show() then fills them, also deciding whether the discount cell is
 * visible. As that depends on the selection, setSelected() has to request an update too. The row
 * does not change the discount itself but only announces the tap.
 */
#include "chat/picker/ChatPostListItemRenderer.h"

#include "screens/batch/ShownTitle.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/CheckBoxStyles.h"

namespace velmora {
namespace {

constexpr Style POST_TITLE{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .lineHeight = 50, .maxLines = 2};
constexpr Style CELL_TEXT{
    .color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "center", .maxLines = 2};
constexpr QRgb CELL_GROUND = 0x0FB3EA;

constexpr double POST_HEIGHT = 180, TEXT_LEFT = 104, TITLE_TOP = 16, FACTS_BOTTOM = 20, CATEGORY_LEFT = 220;
constexpr double CELL_WIDTH = 136, CELL_TEXT_WIDTH = 96, CELL_GAP = 16;

QString categoryTag(const ChatPostDataVO& post) {
  if (post.isRental()) return "[租房]";
  return post.cateID == ChatPostDataVO::SECOND_HAND_HOUSE ? "[二手房]" : "";
}

}  // namespace

ChatPostListItemRenderer::ChatPostListItemRenderer()
    : Pressable(POST_HEIGHT),
      mark_(content->add<CheckBox>(views::CheckBoxStyle)),
      title_(content->add<Label>(POST_TITLE)),
      date_(content->add<Label>(styles::GrayLabel_34)),
      category_(content->add<Label>(styles::GrayLabel_34)),
      cell_(content->add<Group>()),
      concession_(cell_->add<Label>(CELL_TEXT)) {
  // Without mouse input of its own, the check box leaves a tap to the row, which handles the
  // selection.
  mark_->mouseEnabled = mark_->mouseChildren = false;
  mark_->setMiddleLeft(MARGIN);
  title_->setLeft(TEXT_LEFT);
  title_->setTop(TITLE_TOP);
  date_->setLeft(TEXT_LEFT);
  category_->setLeft(CATEGORY_LEFT);
  for (const auto& fact : {date_, category_}) fact->setBottom(FACTS_BOTTOM);

  cell_->setBackgroundColor(CELL_GROUND);
  cell_->setWidth(CELL_WIDTH);
  cell_->setPercentHeight(100);
  cell_->setRight(0);
  concession_->setWidth(CELL_TEXT_WIDTH);
  concession_->centerInParent();
  // The event names no post. The cell is visible only in a selected row, so the receiver can use
  // the list's selection.
  cell_->addEventListener(TouchEvent::CLICK,
                          [this](EventObject&) { dispatchEvent(EventObject(CLICK_CONCESSION, true)); });
}

void ChatPostListItemRenderer::setSelected(bool selected) {
  // Compare before the base class takes over the new value, or the change would go unnoticed.
  if (selected != this->selected()) invalidateProperties();
  Pressable::setSelected(selected);
}

void ChatPostListItemRenderer::show(const ChatPostDataVO& post) {
  const bool hasCell = selected() && post.isRental();
  mark_->setSelected(selected());
  title_->setText(shownTitle(post.postTitle));
  // With the cell, the title ends 136 + 16 = 152 from the right edge, so that it does not run
  // under the cell.
  title_->setRight(hasCell ? CELL_WIDTH + CELL_GAP : MARGIN);
  date_->setText(post.postDate);
  category_->setText(categoryTag(post));
  cell_->setVisible(hasCell);
  concession_->setText(Concession::caption(post.concession));
}

void ChatPostListItemRenderer::drawBackground(double, double) {
  // A prompt row has no ground; clear() also removes one that was drawn earlier.
  isPrompt() ? graphics().clear() : drawGround(PLAIN, MARGIN);
}

}  // namespace velmora
