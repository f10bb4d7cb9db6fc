/*
 * Turns touches into button states, and states into a painted face. A touch changes the state,
 * which asks for a layout pass; drawBackground() then repaints the face if it is flagged, and
 * starts or stops the press animation. Caption, icon and style wait for the commit pass, because
 * the children that show them do not exist before createChildren(). All repaints of the face go
 * through updateBackgroundColor(), which clears _drawBackgroundFlag.
 */
#include "ui/component/Button.h"

#include "runtime/UserInput.h"

namespace velmora {
namespace {

// The background colour of a disabled button if its style sets none.
constexpr QRgb DISABLED_FACE = 0xC7BFB3;
constexpr double LEAST_PADDING = 12;

double nearest(double value) {
  return std::floor(value + 0.5);
}

}  // namespace

ButtonBase::ButtonBase() {
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, listener(this, &ButtonBase::onTouch));
}

void ButtonBase::setState(const QString& state) {
  if (state == _state) return;
  _state = state;
  // A repaint that is already pending must survive. With updateBackground false, the layout pass
  // is still needed, as it starts the press animation.
  _drawBackgroundFlag = _drawBackgroundFlag || updateBackground;
  invalidateDisplayList();
}

void ButtonBase::setDisable(bool disable) {
  if (std::exchange(_disable, disable) == disable) return;
  setState(disable ? BUTTON_DISABLE : BUTTON_NORMAL);
  // The commit pass picks the face colour by state, so a new layout pass alone would keep the old
  // colour.
  invalidateProperties();
}

void ButtonBase::setFaceColor(QRgb& field, QRgb color, const char* state) {
  // The exchange comes first, so that the colour is stored even when the button is in another
  // state and nothing needs a repaint.
  if (std::exchange(field, color) == color || _state != state || !updateBackground) return;
  _drawBackgroundFlag = true;
  invalidateDisplayList();
}

void ButtonBase::setLayoutSize(double width, double height) {
  Component::setLayoutSize(width, height);
  // The face is drawn to the button's size, so it must be redrawn after a resize.
  _drawBackgroundFlag = true;
}

void ButtonBase::mouseEventHandler(TouchEvent& event) {
  // Without this, a touch would bring a disabled button back to its normal state.
  if (_state == BUTTON_DISABLE) return;
  setState(event.type() == QLatin1String(TouchEvent::DOWN) ? BUTTON_DOWN : BUTTON_NORMAL);
}

void Button::setText(const QString& text) {
  if (text == text_) return;
  text_ = text;
  textChanged_ = true;
  ignoreOngoingTaps(*this);
  invalidateProperties();
  invalidateDisplayList();
}

void Button::setIcon(const QString& icon) {
  if (icon == icon_) return;
  icon_ = icon;
  iconChanged_ = true;
  invalidateProperties();
  invalidateDisplayList();
}

void Button::setAlign(const QString& align) {
  align_ = align;
  invalidateProperties();
  invalidateDisplayList();
}

void Button::createChildren() {
  ButtonBase::createChildren();
  _textDisplay = std::make_shared<Label>();
  // Keeps the caption on one line even if its style wraps words, unless the style sets maxLines.
  _textDisplay->_fixLength = true;
  addChild(_textDisplay);
  if (showIcon) _iconDisplay = add<RichBitmapImage>();
  // The button itself is to receive the touches, not its caption or icon.
  mouseChildren = false;
}

void Button::commitProperties() {
  ButtonBase::commitProperties();
  if (style()) {
    if (style()->textStyle) _textDisplay->setStyle(*style()->textStyle);
    _backgroundColor = _state == BUTTON_DISABLE ? style()->disableBackgroundColor.value_or(DISABLED_FACE)
                                                : style()->normalBackgroundColor.value_or(0);
    _drawBackgroundFlag = true;
    invalidateDisplayList();
  }
  if (std::exchange(textChanged_, false)) {
    _textDisplay->setText(text_);
    _drawBackgroundFlag = true;
  }
  if (std::exchange(iconChanged_, false) && _iconDisplay) _iconDisplay->setSource(icon_);
}

// Without an icon, a caption of 100 by 30 gives 120 by 56: the width is scaled by 1.2, and the
// height of 36 is raised to the minimum. With an icon of 24 by 24 at its side, the minimum applies
// before the scaling, so the result is 163 by 67.
void Button::measure() {
  const double least = 56, k = align_ == "left" ? 1 : 1.2;
  const double tw = getElementPreferredWidth(*_textDisplay), th = getElementPreferredHeight(*_textDisplay);
  if (!_iconDisplay) {
    setMeasuredSize(nearest(std::max(least, tw) * k), nearest(std::max(least, th * k)));
    return;
  }
  if (!style()) return ButtonBase::measure();
  const double iw = getElementPreferredWidth(*_iconDisplay), ih = getElementPreferredHeight(*_iconDisplay);
  const QLatin1StringView side(style()->iconAlign ? style()->iconAlign : "left");
  if (side == QLatin1StringView("top") || side == QLatin1StringView("bottom")) {
    // The 24 units cover the 8 above the pair and the 10 between its parts, which leaves 6 below.
    setMeasuredSize(nearest(std::max({least, tw + 12, iw + 12})), nearest(std::max(least, th + ih + 24)));
  } else {
    setMeasuredSize(nearest(std::max(least, tw + iw + 12) * k), nearest(std::max(least, std::max(th, ih)) * k));
  }
}

void Button::layoutContents(double w, double h) {
  ButtonBase::layoutContents(w, h);
  if (w <= 0 || h <= 0) return;
  const double tw = getElementPreferredWidth(*_textDisplay), th = getElementPreferredHeight(*_textDisplay);
  if (!_iconDisplay) {
    // Below a width of 144, the first term is larger and the margins shrink. A button 120 wide
    // leaves 100 for the caption, just what measure() assumed; one 240 wide leaves 216.
    const double room = std::floor(std::max(w / 1.2, w - 2 * LEAST_PADDING));
    const double shown = fixLabelLength ? std::min(tw, room) : tw;
    setElementSize(*_textDisplay, shown, th);
    return setElementPosition(*_textDisplay, (w - shown) * 0.5, (h - th) * 0.5);
  }
  const double iw = getElementPreferredWidth(*_iconDisplay), ih = getElementPreferredHeight(*_iconDisplay);
  setElementSize(*_iconDisplay, iw, ih);
  if (text_.isEmpty()) return setElementCenter(*_iconDisplay, w, h);
  const QLatin1StringView side(style() && style()->iconAlign ? style()->iconAlign : "left");
  // The pair is centred as if its gap were 12, but the parts are set 10 apart. With a width of
  // 163, an icon of 24 and a caption of 100, the icon starts at 13.5 and the caption at 47.5.
  const double pair = (w - iw - tw - 12) * 0.5;
  QPointF icon(pair, (h - ih) * 0.5), caption(pair + iw + 10, (h - th) * 0.5);
  if (side == QLatin1StringView("right")) {
    caption.setX(pair);
    icon.setX(pair + tw + 10);
  } else if (side == QLatin1StringView("top")) {
    icon = {(w - iw) * 0.5, 8};
    caption = {(w - tw) * 0.5, 8 + ih + 10};
  } else if (side == QLatin1StringView("bottom")) {
    icon = {(w - iw) * 0.5, 8 + th + 10};
    caption = {(w - tw) * 0.5, 8};
  }
  setElementSize(*_textDisplay, tw, th);
  setElementPosition(*_textDisplay, caption.x(), caption.y());
  setElementPosition(*_iconDisplay, icon.x(), icon.y());
}

void Button::drawBackground(double w, double h) {
  ButtonBase::drawBackground(w, h);
  if (w <= 0 || h <= 0) return;
  if (_drawBackgroundFlag) updateBackgroundColor();
  if (_state == BUTTON_DISABLE) return press_.stop();
  const bool down = _state == BUTTON_DOWN;
  // With a pressed colour in the style, the face changes its colour; otherwise the whole button,
  // caption included, fades to half its opacity.
  if (style() && style()->downBackgroundColor) {
    fadeFace((down ? style()->downBackgroundColor : style()->normalBackgroundColor).value_or(0));
  } else if (const double to = down ? 0.5 : 1; to == alpha()) {
    press_.stop();
  } else {
    // Starting from the current alpha avoids a jump when the button is released in the middle of a
    // fade.
    press_.run(alpha(), to, {0.2}, [this](double value) { setAlpha(value); });
  }
}

void Button::fadeFace(QRgb to) {
  if (to == _backgroundColor) return press_.stop();
  press_.run(0, 1, {0.5}, [this, from = _backgroundColor, to](double t) {
    // `from` is a copy, because this line overwrites _backgroundColor at each step; mixing from
    // the field itself would add up the changes.
    _backgroundColor = mixColors(from, to, t);
    updateBackgroundColor();
  });
}

void Button::updateBackgroundColor() {
  // The flag stays set here, so the face is still due once there is a style.
  if (!style()) return;
  const Style& look = *style();
  // The style gives the diameter of the corners: an ellipseSize of 16 makes a radius of 8.
  const double radius = look.ellipseSize / 2.0;
  graphics().clear();
  graphics().beginFill(_backgroundColor, look.normalBackgroundAlpha);
  if (look.topLeftRound || look.topRightRound || look.bottomLeftRound || look.bottomRightRound) {
    graphics().drawRoundRectComplex(0, 0, width(), height(), look.topLeftRound ? radius : 0,
                                    look.topRightRound ? radius : 0, look.bottomLeftRound ? radius : 0,
                                    look.bottomRightRound ? radius : 0);
  } else {
    graphics().drawRect(0, 0, width(), height());
  }
  graphics().endFill();
  _drawBackgroundFlag = false;
}

}  // namespace velmora
