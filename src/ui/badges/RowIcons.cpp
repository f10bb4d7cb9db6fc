/*
 * Draws small parts for list rows: a picture for an online state, a triangle or arrow mark, a
 * label with an icon to its left, and a speech bubble. Changed values are stored and the component
 * is invalidated, so the new look appears in a later layout or drawing pass.
 */
#include "ui/badges/RowIcons.h"

namespace velmora {
namespace {

constexpr double MARK = 20, ICON_GAP = 7;

}  // namespace

void IMFriendStateIcon::change(int& field, int value) {
  // The reference lets one method serve several fields; an equal value causes no update.
  if (std::exchange(field, value) != value) invalidateProperties();
}

void IMFriendStateIcon::createChildren() {
  Component::createChildren();
  picture_ = add<RichBitmapImage>();
  // The picture's size can change after its source is set, so each resize requests a new layout
  // that centres it again.
  picture_->addEventListener(RESIZE, Listener(bound([this](EventObject&) { invalidateDisplayList(); })));
}

void IMFriendStateIcon::commitProperties() {
  Component::commitProperties();
  // This state goes before the mobile one: 2 shows the PC picture whatever `mobileState_` is,
  // while 4 with a `mobileState_` of 1 shows the phone.
  if ((state_ > 0 && state_ <= 3) || (state_ > 5 && state_ <= 8))
    picture_->setSource("resource3_0/friendList/pcOnline.png");
  else if (mobileState_ > 0 && mobileState_ <= 3)
    picture_->setSource("resource3_0/friendList/phoneOnline.png");
}

void IMFriendStateIcon::layoutContents(double width, double height) {
  setElementSize(*picture_, getElementPreferredWidth(*picture_), getElementPreferredHeight(*picture_));
  setElementCenter(*picture_, width, height);
}

void IMNextIcon::setState(const QString& state) {
  if (state == state_) return;
  state_ = state;
  invalidateDisplayList();
}

void IMNextIcon::setColor(QRgb color) {
  if (std::exchange(color_, color) != color) invalidateDisplayList();
}

void IMNextIcon::drawBackground(double width, double height) {
  graphics().clear();
  const QPointF corner((width - MARK) / 2, (height - MARK) / 2);
  // With MARK at 20 the points are (8, 0), (20, 10) and (8, 20), which point right for "close".
  // Swapping x and y gives (0, 8), (10, 20) and (20, 8), which point down.
  QPolygonF mark{{0.4 * MARK, 0}, {MARK, 0.5 * MARK}, {0.4 * MARK, MARK}};
  if (state_ != "close")
    for (QPointF& point : mark) point = point.transposed();
  mark.translate(corner);
  QPainterPath path;
  path.addPolygon(mark);
  if (type_ == TRIANGLE) {
    path.closeSubpath();
    graphics().beginFill(color_);
  } else if (type_ == ARROW) {
    // The path stays open here, so the arrow is two strokes without a base line.
    graphics().lineStyle(2, color_);
  } else {
    return;
  }
  graphics().drawPath(path);
}

const std::shared_ptr<RichBitmapImage>& IconLabel::icon() {
  // Created on first use, so a caller can set the source before `createChildren()` runs.
  if (!icon_) {
    icon_ = std::make_shared<RichBitmapImage>();
    icon_->addEventListener(EventObject::COMPLETE, listener(this, &IconLabel::onIcon));
  }
  return icon_;
}

void IconLabel::createChildren() {
  Label::createChildren();
  addChild(icon());
}

double IconLabel::iconX() const {
  // The image's width is in pixels and must be converted to design units. An icon 30 units wide
  // gets x = -37, outside the label's left edge, so the text keeps its place; without an image, x
  // is -7.
  const double width = icon_ && icon_->bitmapImage ? fromPixels(icon_->bitmapImage->image().width()) : 0;
  return -width - ICON_GAP;
}

void IconLabel::onIcon(EventObject&) {
  dispatchEvent(EventObject(ICON_LOAD_COMPLETE));
  invalidateDisplayList();
}

void IconLabel::layoutContents(double width, double height) {
  Label::layoutContents(width, height);
  setElementSize(*icon_, getElementPreferredWidth(*icon_), getElementPreferredHeight(*icon_));
  // Aligns the icon with the middle of the text, which is a little below the middle of the label.
  setElementPosition(*icon_, iconX(), std::round((height - icon_->height()) / 2 + 2));
}

void Bubble::measure() {
  setMeasuredSize(100, 70);
}

void Bubble::drawBackground(double w, double h) {
  const double top = 20, tailWidth = 20, tailHeight = 26;
  const double corner = 8;
  const auto draw = [&](QRgb color, double y, double height) {
    graphics().beginFill(color);
    graphics().drawRoundRect(tailWidth, y, w - tailWidth, height, corner);
    QPainterPath tail;
    // The tail's tip is at the left edge, 20 below the body's top, and its slanted side ends 26
    // lower at the body.
    tail.addPolygon(QPolygonF({{0, top + y}, {tailWidth, top + y}, {tailWidth, top + tailHeight + y}}));
    tail.closeSubpath();
    graphics().drawPath(tail);
  };
  graphics().clear();
  // The grey shape lies 1 lower than the white one drawn over it, so a thin grey line shows along
  // the lower edges. Both are `h - 1` high, so that the lower one still fits.
  draw(0xDCD8D4, 1, h - 1);
  draw(0xFFFFFF, 0, h - 1);
}

}  // namespace velmora
