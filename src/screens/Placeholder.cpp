/*
 * Builds a wheel, a text and a button once, and switches between them in show(), through which the
 * header's show functions and hide() all go. Each call sets all three parts, so nothing is left
 * over from the previous state.
 */
#include "screens/Placeholder.h"

#include "ui/alerts/HintText.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr Style REASON{.color = 0x807873,
                       .size = 30,
                       .fontName = fonts::LIGHT,
                       .wordWrap = true,
                       .textfieldautosize = "center",
                       .maxLines = 4};
constexpr double LOADING_SIZE = 64;
constexpr double REASON_WIDTH = 560;
constexpr double REASON_GAP = 40;
// Negative, so the column sits 60 above the middle, while the wheel stays at the centre.
constexpr double ABOVE_MIDDLE = -60;
constexpr QSizeF AGAIN_SIZE{240, 80};

}  // namespace

Placeholder::Placeholder(std::function<void()> again) {
  fillParent();
  setBackgroundColor(0xFFFFFF);
  wheel_ = add<BusyIndicator>(LOADING_SIZE);
  wheel_->centerInParent();
  const auto column = add<VGroup>();
  column->setHorizontalCenter(0);
  column->setVerticalCenter(ABOVE_MIDDLE);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  column->setGap(REASON_GAP);
  label_ = column->add<Label>(REASON);
  label_->setWidth(REASON_WIDTH);
  button_ = column->add<Button>(styles::YellowButton_34);
  button_->setMinSize(AGAIN_SIZE.width(), AGAIN_SIZE.height());
  button_->setHeight(AGAIN_SIZE.height());
  button_->addEventListener(TouchEvent::CLICK, [again = std::move(again)](EventObject&) { again(); });
  // Must come last: it goes through show(), which uses the wheel, the label and the button.
  hide();
}

void Placeholder::show(bool loading, const QString& text, const QString& caption) {
  wheel_->setVisible(loading);
  label_->hasHtmlText = isMarkedUp(text);
  // Plain text clears the markup of an earlier call.
  label_->setHtmlText(label_->hasHtmlText ? text : QString());
  label_->setText(text);
  button_->setText(caption);
  // An empty caption means that there is nothing to try again, so the button goes.
  button_->setVisible(!caption.isEmpty());
  setVisible(true);
}

void Placeholder::hide() {
  // Empties text() as well. It makes the placeholder visible, so setVisible(false) has to follow
  // it.
  showBlank();
  setVisible(false);
}

}  // namespace velmora
