/*
 * Shows one shared hint at a time, with a picture or a busy wheel above its text. Both public show
 * methods lead to `show()`, which stores text and mode, starts the closing timer, closes the open
 * pop-ups and opens the hint; `commitProperties()` later passes the stored values to the children.
 * `closeHint()` serves the timer as well as callers, while the REMOVED listener runs `onceGone`
 * however the hint goes away.
 */
#include "ui/alerts/TinyAlertView.h"

#include "ui/styles/CentredText.h"

namespace velmora {
namespace {

constexpr Style TEXT = centredText({.color = 0x40352D, .size = 32, .lineHeight = 46, .maxLines = 10});
constexpr double ICON_SIZE = 72;

}  // namespace

TinyAlertView& TinyAlertView::instance() {
  // The pointer is allocated and never deleted, so the hint outlives each removal from the screen
  // and `shared_from_this()` works in `show()`.
  static auto& hint = *new std::shared_ptr<TinyAlertView>(new TinyAlertView);
  return *hint;
}

TinyAlertView::TinyAlertView() : prompLabel(std::make_shared<Label>(TEXT)) {
  prompLabel->hasHtmlText = true;
  setSides(50);
  // A tap on the hint goes to the dimmed layer behind it, which can close the hint.
  mouseEnabled = mouseChildren = false;
  addEventListener(REMOVED, [this](EventObject&) {
    // `onceGone` is emptied before the call, so the callback runs once and may itself set a new
    // one.
    if (const auto gone = std::exchange(onceGone, {})) gone();
  });
}

void TinyAlertView::createChildren() {
  AlertPanel::createChildren();
  const auto column = add<VGroup>();
  column->setSides(40);
  column->setTop(36);
  column->setBottom(36);
  column->setGap(16);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  loadingIcon = column->add<BusyIndicator>(ICON_SIZE, 0xFFAF24);
  picture_ = column->add<RichBitmapImage>();
  prompLabel->setPercentWidth(100);
  column->addElement(prompLabel);
}

void TinyAlertView::commitProperties() {
  AlertPanel::commitProperties();
  const bool busy = currentState_ == TinyAlertMode::STATE_NORMAL;
  loadingIcon->setShown(busy);
  picture_->setShown(!busy);
  // The mode is also the file name: "warn" loads resource3_0/alert/warn.png. A new mode therefore
  // needs a picture of that name.
  if (!busy) picture_->setSource("resource3_0/alert/" + currentState_ + ".png");
  prompLabel->setText(isMarkedUp_ ? QString() : _alertText);
  prompLabel->setHtmlText(isMarkedUp_ ? _alertText : QString());
  prompLabel->setShown(!_alertText.isEmpty());
}

void TinyAlertView::showHint(const QString& text, const QString& mode, double seconds, bool closeOnTap) {
  show(text, false, mode, seconds, closeOnTap);
}

void TinyAlertView::showMarkedUpHint(const QString& html, const QString& mode, double seconds, bool closeOnTap) {
  show(html, true, mode, seconds, closeOnTap);
}

void TinyAlertView::show(const QString& text, bool isMarkedUp, const QString& mode, double seconds, bool closeOnTap) {
  currentState_ = mode.isEmpty() ? TinyAlertMode::STATE_NORMAL : mode;
  _alertText = text;
  isMarkedUp_ = isMarkedUp;
  invalidateProperties();
  pendingClose_.start(qint64(seconds * 1000), [this] { closeHint(); });
  PopUpManager& popUps = PopUpManager::getInstance();
  // This also removes a hint that is still shown, which uses up its `onceGone`. That is why a
  // caller sets `onceGone` after showing the new text.
  popUps.cleanPool();
  popUps.showWindow(std::static_pointer_cast<Element>(shared_from_this()), PopUpManager::POPUP_ALIGN_MIDDLE,
                    PopUpManager::MOTION_FADE, closeOnTap);
}

// Closes the hint alone. An alert that has opened above it stays, since it waits for the user's answer.
void TinyAlertView::closeHint() {
  pendingClose_.stop();
  if (!showing()) return;
  removeFromParent();
  dispatchEvent(EventObject(EventObject::CLOSE));
}

}  // namespace velmora
