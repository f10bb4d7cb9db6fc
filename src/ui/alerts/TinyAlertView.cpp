#include "ui/alerts/TinyAlertView.h"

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

void TinyAlertView::showHint(const QString& text, const QString& mode, double seconds, bool closeOnTap) {
  stopWaiting();
  if (closeOnTap) addEventListener(TouchEvent::CLICK, listener(this, &TinyAlertView::onTap));
  currentState_ = mode.isEmpty() ? TinyAlertMode::STATE_NORMAL : mode;
  _alertText = text;
  isMarkedUp_ = false;
  invalidateProperties();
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
  stopWaiting();
  if (!showing()) return;
  PopUpManager::getInstance().cleanPool();
  dispatchEvent(EventObject(EventObject::CLOSE));
}

// An alert that was opened above the hint stays: it waits for the user.
void TinyAlertView::timeOut() {
  removeEventListener(TouchEvent::CLICK, listener(this, &TinyAlertView::onTap));
  if (!showing()) return;
  removeFromParent();
  dispatchEvent(EventObject(EventObject::CLOSE));
}

}  // namespace velmora
