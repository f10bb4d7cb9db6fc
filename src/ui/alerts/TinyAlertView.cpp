#include "ui/alerts/TinyAlertView.h"

#include "ui/alerts/Reading.h"

namespace velmora {
namespace {

constexpr Style TEXT{.color = 0x40352D,
                     .size = 32,
                     .fontName = fonts::LIGHT,
                     .wordWrap = true,
                     .textfieldautosize = "center",
                     .lineHeight = 46,
                     .maxLines = 10};
constexpr double ICON_SIZE = 72;
constexpr qint64 FLICKER_MS = 400;  // too short to stay for

}  // namespace

TinyAlertView& TinyAlertView::instance() {
  static auto& hint = *new std::shared_ptr<TinyAlertView>(new TinyAlertView);
  return *hint;
}

TinyAlertView::TinyAlertView() : prompLabel(std::make_shared<Label>(TEXT)) {
  prompLabel->hasHtmlText = true;
  setLeft(50);
  setRight(50);
}

void TinyAlertView::createChildren() {
  AlertPanel::createChildren();
  const auto column = add<VGroup>();
  column->setLeft(40);
  column->setRight(40);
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
  loadingIcon->setVisible(busy);
  loadingIcon->setIncludeInLayout(busy);
  picture_->setVisible(!busy);
  picture_->setIncludeInLayout(!busy);
  if (!busy) picture_->setSource("resource3_0/alert/" + currentState_ + ".png");
  prompLabel->setText(isMarkedUp_ ? QString() : _alertText);
  prompLabel->setHtmlText(isMarkedUp_ ? _alertText : QString());
  prompLabel->setVisible(!_alertText.isEmpty());
  prompLabel->setIncludeInLayout(!_alertText.isEmpty());
}

// On a bright screen the white box needs an edge.
void TinyAlertView::drawBackground(double width, double height) {
  AlertPanel::drawBackground(width, height);
  if (!isStaying_) return;
  graphics().lineStyle(2, 0xD5CFC9);
  graphics().drawRoundRect(0, 0, width, height, ELLIPSE_SIZE);
}

qint64 TinyAlertView::unreadMs() const {
  static const QRegularExpression tags("<[^<>]*>");
  const qint64 needed = readingMs(isMarkedUp_ ? QString(_alertText).remove(tags) : _alertText);
  return shownAt_ + needed - Clock::instance().ticks();
}

void TinyAlertView::showHint(const QString& text, const QString& mode, double seconds, bool closeOnTap) {
  leave();
  stopWaiting();
  if (closeOnTap) addEventListener(TouchEvent::CLICK, listener(this, &TinyAlertView::onTap));
  currentState_ = mode.isEmpty() ? TinyAlertMode::STATE_NORMAL : mode;
  _alertText = text;
  isMarkedUp_ = false;
  invalidateProperties();
  shownAt_ = Clock::instance().ticks();
  pendingClose_.start(qint64(seconds * 1000), [this] { timeOut(); });
  PopUpManager& popUps = PopUpManager::getInstance();
  popUps.cleanPool();
  popUps.showWindow(std::static_pointer_cast<Element>(shared_from_this()), PopUpManager::POPUP_ALIGN_MIDDLE,
                    PopUpManager::MOTION_FADE, closeOnTap);
}

void TinyAlertView::showMarkedUpHint(const QString& html, const QString& mode, double seconds, bool closeOnTap) {
  showHint(html, mode, seconds, closeOnTap);
  isMarkedUp_ = true;
  invalidateProperties();
}

void TinyAlertView::stopWaiting() {
  if (!pendingClose_.running()) return;
  pendingClose_.stop();
  removeEventListener(TouchEvent::CLICK, listener(this, &TinyAlertView::onTap));
}

void TinyAlertView::closeHint() {
  leave();
  stopWaiting();
  if (!showing()) return;
  removeFromParent();
  dispatchEvent(EventObject(EventObject::CLOSE));
}

// An alert that was opened above the hint stays: it waits for the user.
void TinyAlertView::timeOut() {
  removeEventListener(TouchEvent::CLICK, listener(this, &TinyAlertView::onTap));
  if (!showing()) return;
  removeFromParent();
  dispatchEvent(EventObject(EventObject::CLOSE));
  // Who heard that it closed may have shown the next.
  const bool isLast = !showing() && PopUpManager::getInstance().numWindows() == 0;
  if (isLast && unreadMs() > FLICKER_MS && currentState_ != TinyAlertMode::STATE_NORMAL) stayToBeRead();
}

void TinyAlertView::stayToBeRead() {
  Stage* const screen = ApplicationInfo::stage();
  isStaying_ = true;
  screen->addElement(std::static_pointer_cast<Element>(shared_from_this()));
  invalidateDisplayList();
  screen->addEventListener(TouchEvent::DOWN, listener(this, &TinyAlertView::onDeed), true);
  screen->addEventListener(KeyEvent::KEY_DOWN, listener(this, &TinyAlertView::onDeed), false, INT_MAX);
  pendingLeave_.start(unreadMs(), [this] { leave(); });
}

void TinyAlertView::leave() {
  if (!std::exchange(isStaying_, false)) return;
  pendingLeave_.stop();
  if (Stage* const screen = stage()) {
    screen->removeEventListener(TouchEvent::DOWN, listener(this, &TinyAlertView::onDeed), true);
    screen->removeEventListener(KeyEvent::KEY_DOWN, listener(this, &TinyAlertView::onDeed));
  }
  removeFromParent();
  invalidateDisplayList();
}

}  // namespace velmora
