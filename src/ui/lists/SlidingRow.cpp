/*
 * Turns two flags of a record, isEditting and toDel, into the positions of a row's parts.
 * wantedPose() derives the target from the flags, slide() moves there from the current pose, and
 * take() applies each pose to the widgets. setData() subscribes to both flags, so a change in the
 * record is enough to move the row.
 */
#include "ui/lists/SlidingRow.h"

#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double MARK_LEFT = 20, ROW_SLIDE_SECONDS = 0.3;
constexpr QRgb ROW_GROUND = 0xFFFFFF, ROW_PRESSED = 0xE0DBD7, ROW_LINE = 0xE5E1DE;

}  // namespace

SlidingRow::SlidingRow(const Sizes& sizes)
    : content(add<Group>()),
      mark(std::make_shared<BitmapImage>("resource3_0/icon/delFastReplyIcon.png")),
      sizes_(sizes),
      markPlace_(add<Group>()),
      button_(add<Button>(views::DelFastReplyBtnStyle, "删除")) {
  setHeight(sizes.height);
  setClipped(true);
  content->setPercentHeight(100);
  markPlace_->setVerticalCenter(0);
  markPlace_->addElement(mark);
  button_->setAlign("left");
  button_->setWidth(sizes.buttonWidth);
  button_->setPercentHeight(100);
  button_->addEventListener(TouchEvent::CLICK, listener(this, &SlidingRow::onButton));
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, listener(this, &SlidingRow::onTouch));
  take({});
}

void SlidingRow::setData(const std::shared_ptr<Item>& data) {
  // Comes before the early return, so that setting the same record again still refills the row.
  invalidateProperties();
  if (data == data_) return;
  // Ends the subscriptions to the former record, whose changes would otherwise go on moving this
  // row.
  followMode_ = {};
  followMark_ = {};
  data_ = std::static_pointer_cast<EditableItem>(data);
  // Rows are reused. A new record appears in its own position at once, and does not slide there from the position of
  // the former record.
  slide_.stop();
  take(wantedPose());
  if (!data_) return;
  followMark_ = data_->toDel.addNotifier([this] { slide(); });
  followMode_ = data_->isEditting.addNotifier([this] {
    invalidateProperties();
    slide();
  });
}

void SlidingRow::commitProperties() {
  Group::commitProperties();
  if (data_) showRecord();
}

SlidingRow::Pose SlidingRow::wantedPose() const {
  if (!data_ || !data_->isEditting) return {};
  return {1, data_->toDel ? 1.0 : 0.0};
}

void SlidingRow::slide() {
  // Starts from pose_, not from an end position: if toDel is cleared while the button is 0.4
  // uncovered, it slides back from 0.4 to 0 without a jump.
  slide_.run(0, 1, {ROW_SLIDE_SECONDS}, [this, from = pose_, to = wantedPose()](double t) {
    take({std::lerp(from.indented, to.indented, t), std::lerp(from.uncovered, to.uncovered, t)});
  });
}

// With an indent of 50 and a button width of 110, the pose {1, 1} gives the content left = 50 -
// 110 = -60 and right = 110, so it moves but keeps its width. With `narrows`, left stays 50 and
// the content loses 110. The button's right goes from -110, outside the row, to 0.
void SlidingRow::take(const Pose& pose) {
  pose_ = pose;
  const double uncovered = pose.uncovered * sizes_.buttonWidth;
  const double slid = sizes_.narrows ? 0 : uncovered;
  content->setLeft(pose.indented * sizes_.indent - slid);
  content->setRight(uncovered);
  markPlace_->setLeft(MARK_LEFT - (1 - pose.indented) * sizes_.indent - slid);
  markPlace_->setAlpha(pose.indented);
  markPlace_->setVisible(pose.indented > 0);
  button_->setRight(uncovered - sizes_.buttonWidth);
  button_->setVisible(uncovered > 0);
}

void SlidingRow::drawBackground(double width, double height) {
  graphics().drawGround(width, height, pressed_ ? ROW_PRESSED : ROW_GROUND);
  graphics().beginFill(ROW_LINE);
  graphics().drawRect(sizes_.lineLeft, height - 1, width - sizes_.lineLeft, 1);
}

void SlidingRow::onTouch(TouchEvent& event) {
  const bool onButton = button_->contains(dynamic_cast<Element*>(event.target()));
  pressed_ = event.type() == QLatin1String(TouchEvent::DOWN) && !onButton;
  invalidateDisplayList();
}

// A delete button that is sliding out of view deletes nothing.
void SlidingRow::onButton(TouchEvent& event) {
  // Otherwise the click could go on to the list, count as a tap on the row and clear toDel.
  event.stopPropagation();
  if (data_ && data_->toDel) dispatchEvent(EventObject(DELETE_TAP, true));
}

}  // namespace velmora
