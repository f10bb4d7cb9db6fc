/*
 * Builds two controls for list rows. The first turns touch events into one flag, from which both
 * the caption's style and the ground are derived. The second puts a dot over a button and ties its
 * visibility to a property through a notifier.
 */
#include "ui/widgets/ListButtons.h"

namespace velmora {
namespace {

constexpr Style NORMAL{.color = 0xFFAF24, .size = 30, .fontName = fonts::LIGHT};
constexpr Style DOWN{.color = 0xD6931E, .size = 30, .fontName = fonts::LIGHT};
constexpr double MARK = 16;

}  // namespace

ListRefreshButton::ListRefreshButton() {
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, listener(this, &ListRefreshButton::onTouch));
}

void ListRefreshButton::createChildren() {
  Group::createChildren();
  caption_ = add<Label>(NORMAL, "刷新");
  caption_->centerInParent();
  mouseChildren = false;
}

void ListRefreshButton::onTouch(TouchEvent& event) {
  down_ = event.type() == QLatin1String(TouchEvent::DOWN);
  if (caption_) caption_->setStyle(down_ ? DOWN : NORMAL);
  invalidateDisplayList();
}

void ListRefreshButton::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xE0DBD7, down_ ? 1 : 0);
}

// The notifier can run before createChildren() has made the mark, for instance if checkValue() is
// called early. Hence the test for null; createChildren() then reads the property itself, so no
// change is lost.
ListItemButton::ListItemButton()
    : btn(std::make_shared<Button>()), follow_(key_isFristOperate.addNotifier([this] {
        if (mark_) mark_->setVisible(key_isFristOperate);
      })) {}

void ListItemButton::createChildren() {
  Group::createChildren();
  btn->fillParent();
  addElement(btn);
  mark_ = add<Element>();
  mark_->mouseEnabled = false;
  mark_->setSize(MARK, MARK);
  mark_->setRight(MARK / 2);
  mark_->setTop(MARK / 2);
  mark_->graphics().beginFill(0xFF5A00);
  mark_->graphics().drawRoundRect(0, 0, MARK, MARK, MARK);
  mark_->setVisible(key_isFristOperate);
}

}  // namespace velmora
