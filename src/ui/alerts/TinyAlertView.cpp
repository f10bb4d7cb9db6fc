#include "ui/alerts/TinyAlertView.h"

#include "runtime/Finger.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/Reading.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/CentredText.h"

namespace velmora {
namespace {

constexpr Style TEXT = centredText({.color = 0x40352D, .size = 32, .lineHeight = 46, .maxLines = 10});
constexpr double ICON_SIZE = 72;

QString inPassing(QString text, bool isMarkedUp) {
  return isMarkedUp ? text : text.replace('<', "＜");
}

}  // namespace

TinyAlertView& TinyAlertView::instance() {
  static auto& hint = *new std::shared_ptr<TinyAlertView>(new TinyAlertView);
  return *hint;
}

TinyAlertView::TinyAlertView() : prompLabel(std::make_shared<Label>(TEXT)) {
  prompLabel->hasHtmlText = true;
  setSides(50);
  centerInParent();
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
  if (!busy) picture_->setSource("resource3_0/alert/" + currentState_ + ".png");
  prompLabel->setText(isMarkedUp_ ? QString() : _alertText);
  prompLabel->setHtmlText(isMarkedUp_ ? _alertText : QString());
  prompLabel->setShown(!_alertText.isEmpty());
}

// On a bright screen the white box needs an edge.
void TinyAlertView::drawBackground(double width, double height) {
  AlertPanel::drawBackground(width, height);
  graphics().lineStyle(2, 0xD5CFC9);
  graphics().drawRoundRect(0, 0, width, height, ELLIPSE_SIZE);
}

qint64 TinyAlertView::unreadMs() const {
  static const QRegularExpression tags("<[^<>]*>");
  const qint64 needed = readingMs(isMarkedUp_ ? QString(_alertText).remove(tags) : _alertText);
  return shownAt_ + needed - Clock::instance().ticks();
}

void TinyAlertView::showHint(const QString& text, const QString& mode, double seconds, bool closeOnTap) {
  show(text, false, mode, seconds, closeOnTap);
}

void TinyAlertView::showMarkedUpHint(const QString& html, const QString& mode, double seconds, bool closeOnTap) {
  show(html, true, mode, seconds, closeOnTap);
}

void TinyAlertView::show(const QString& text, bool isMarkedUp, const QString& mode, double seconds, bool closeOnTap) {
  PopUpManager& popUps = PopUpManager::getInstance();
  popUps.cleanPool();
  closeHint();
  currentState_ = mode.isEmpty() ? TinyAlertMode::STATE_NORMAL : mode;
  _alertText = text;
  isMarkedUp_ = isMarkedUp;
  PassingHint::instance().takeBack(inPassing(_alertText, isMarkedUp_));
  invalidateProperties();
  shownAt_ = Clock::instance().ticks();
  const auto shownMs = qint64(seconds * 1000);
  pendingClose_.start(closeOnTap ? std::max(shownMs, unreadMs()) : shownMs, [this, closeOnTap] {
    const bool isHidden = PopUpManager::getInstance().numWindows() > !closeOnTap;  // by an alert that has come since
    end(ViewNavigator::instance().appIsActivate && !isHidden);
  });
  if (closeOnTap) return layOverScreen();
  popUps.showWindow(std::static_pointer_cast<Element>(shared_from_this()), PopUpManager::POPUP_ALIGN_MIDDLE,
                    PopUpManager::MOTION_FADE);
}

void TinyAlertView::layOverScreen() {
  Stage* const screen = ApplicationInfo::stage();
  if (!screen) return;
  screen->addElement(std::static_pointer_cast<Element>(shared_from_this()));
  screen->addEventListener(TouchEvent::DOWN, listener(this, &TinyAlertView::onDeed), true);
  screen->addEventListener(KeyEvent::KEY_DOWN, listener(this, &TinyAlertView::onDeed), false, INT_MAX);
  entry_.run(0, 1, {.seconds = 0.3}, [this](double alpha) { setAlpha(alpha); });
}

void TinyAlertView::onDeed(EventObject& event) {
  // The second click of a double one is part of what the hint answers, and must not do it again.
  if (entry_.running() && event.type() == TouchEvent::DOWN && isWhereItWas()) {
    stage()->takeTouch(this);
    return event.stopPropagation();
  }
  const auto* const key = dynamic_cast<const KeyEvent*>(&event);
  // An alert that has come above it is what the key closes.
  const bool isBack = key && key->key == KeyEvent::BACK && currentState_ == TinyAlertMode::STATE_WARN &&
                      PopUpManager::getInstance().numWindows() == 0;
  if (isBack) {
    event.preventDefault();
    event.stopImmediatePropagation();
  }
  end(isBack || contains(dynamic_cast<const Element*>(event.target())) || !isUnread());
}

// What he has not read passes by once he can.
void TinyAlertView::end(bool isRead) {
  closeHint();
  if (isRead || currentState_ == TinyAlertMode::STATE_NORMAL) return;
  PassingHint::instance().tell(inPassing(_alertText, isMarkedUp_), currentState_ == TinyAlertMode::STATE_SUCCESS);
}

void TinyAlertView::closeHint() {
  pendingClose_.stop();
  entry_.stop();
  if (!showing()) return;
  if (Stage* const screen = stage()) {
    screen->removeEventListener(TouchEvent::DOWN, listener(this, &TinyAlertView::onDeed), true);
    screen->removeEventListener(KeyEvent::KEY_DOWN, listener(this, &TinyAlertView::onDeed));
  }
  removeFromParent();
  dispatchEvent(EventObject(EventObject::CLOSE));
}

}  // namespace velmora
