/*
 * Shows a hint text at full opacity and later dims it in steps until it is hidden. show() and
 * fade() store the text and bring the widget into view through appear(); fade() then starts a
 * timer whose ticks run step(). Both also work before createChildren() has made the label, because
 * shownText_ keeps the text until then.
 */
#include "ui/widgets/AlreadySendHint.h"

namespace velmora {
namespace {

constexpr int STEP_MS = 50;
constexpr double STEP = 0.025, HALF = 0.5;
constexpr double TEXT_AIR = 24;  // free space on the left and on the right of the text

}  // namespace

AlreadySendHint::AlreadySendHint() {
  setVisible(false);
  mouseEnabled = mouseChildren = false;
}

void AlreadySendHint::createChildren() {
  text_ = add<TextLabel>();
  text_->setStyle({.color = 0xffffffff, .sizePx = 26, .bold = true, .align = TextStyle::CENTER, .wrap = true});
  text_->setText(shownText_);
}

void AlreadySendHint::measure() {
  const double owner = parent() ? parent()->width() : 0;
  const double width = explicitWidth() > 0 ? explicitWidth() : owner * percentWidth() / 100;
  // A width that is NaN leaves the measured size unset. Otherwise the height follows the width:
  // 500 gives 300.
  if (!std::isnan(width)) setMeasuredSize(width, std::round(0.6 * width));
}

void AlreadySendHint::layoutContents(double width, double height) {
  const double room = width - 2 * TEXT_AIR;
  text_->setLayoutSize(room, std::min(height, text_->textSize(room).height()));
  text_->move(TEXT_AIR, std::round((height - text_->height()) / 2));
}

void AlreadySendHint::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, 40, 0, 0.8);
}

void AlreadySendHint::appear(double opacity) {
  opacity_ = opacity;
  setAlpha(std::max(0.0, opacity));
  setVisible(true);
  invalidateLayout();
}

void AlreadySendHint::show(const QString& text) {
  // Ends a fade in progress, whose next tick would otherwise dim the new text.
  timer_.stop();
  shownText_ = text;
  if (text_) text_->setText(text);
  appear(1);
}

void AlreadySendHint::fade(const QString& text, std::function<void()> callback, double lateStep) {
  if (timer_.running()) return;
  if (callback) callback_ = std::move(callback);
  if (!text.isEmpty()) shownText_ = text;
  if (text_) text_->setText(shownText_);
  appear(visible() && opacity_ > 0 ? opacity_ : 1);
  timer_.repeat(STEP_MS, [this, lateStep] { step(lateStep); });
}

void AlreadySendHint::step(double lateStep) {
  // Compares with half a step, since rounding errors keep the opacity from reaching exactly 0.
  if (opacity_ < STEP / 2) {
    timer_.stop();
    opacity_ = 0;
    setVisible(false);
    // Empties callback_ before the call, so that the callback can start a new fade with a callback
    // of its own.
    if (const auto callback = std::exchange(callback_, nullptr)) callback();
    return;
  }
  // From 1, 20 ticks of 0.025 lead to 0.5 in one second; from there 0.025 takes 20 more ticks, and
  // 0.05 takes 10. The half step makes a value such as 0.5000001 count as 0.5.
  opacity_ -= opacity_ > HALF + STEP / 2 ? STEP : lateStep;
  setAlpha(std::max(0.0, opacity_));
}

}  // namespace velmora
