#include "runtime/Window.h"

#include <QtGui/QInputMethod>
#include <QtGui/QMouseEvent>
#include <QtGui/QPainter>
#include <QtGui/QWindow>
#include <QtWidgets/QApplication>

#include "runtime/Frames.h"
#include "runtime/TextField.h"
#include "runtime/UserInput.h"

namespace velmora {
namespace {

QPointF onStage(const QPointF& inWindow) {
  return inWindow * fromPixels(1);
}

QRect scaledOutwards(const QRect& rect, double factor) {
  return QTransform::fromScale(factor, factor).mapRect(QRectF(rect)).toAlignedRect();
}

}  // namespace

Window::Window(const std::shared_ptr<Stage>& stage) : stage_(stage) {
  setAttribute(Qt::WA_OpaquePaintEvent);
  setFocusPolicy(Qt::TabFocus);  // mousePressEvent() decides whether a click takes the focus
  QWidget::resize(qRound(toPixels(stage->width())), qRound(toPixels(stage->height())));
  stage->setHost(this);
  stage->setOnPaint([this] { update(takeChanges()); });
  QInputMethod* const keyboard = QGuiApplication::inputMethod();
  const auto place = [this, keyboard] {
    const QRectF area = keyboard->isVisible() ? keyboard->keyboardRectangle() : QRectF();
    stage_->setSoftKeyboardRect({onStage(area.topLeft()), onStage(area.bottomRight())});
  };
  connect(keyboard, &QInputMethod::visibleChanged, this, place);
  connect(keyboard, &QInputMethod::keyboardRectangleChanged, this, place);
  activation_ = connect(qApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
    stage_->dispatchEvent(EventObject(state == Qt::ApplicationActive ? Stage::ACTIVATE : Stage::DEACTIVATE));
  });
}

Window::~Window() {
  disconnect(activation_);
  QGuiApplication::inputMethod()->disconnect(this);
  Frames::setSeen(true);  // end the slow frames of a hidden window: another window may show the stage next
  stage_->setOnPaint({});
  stage_->setHost(nullptr);
}

QRegion Window::takeChanges() {
  stage_->setPixelRatio(devicePixelRatioF());
  QRegion changed;
  for (const QRect& part : stage_->takeChanges()) changed += scaledOutwards(part, 1 / devicePixelRatioF());
  return changed;
}

void Window::showEvent(QShowEvent*) {
  windowHandle()->installEventFilter(this);
}

bool Window::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::Expose) Frames::setSeen(windowHandle()->isExposed());
  return QWidget::eventFilter(watched, event);
}

void Window::paintEvent(QPaintEvent* event) {
  // The tree may have changed again since this painting was requested. Request another one for the parts that this one
  // leaves out.
  if (const QRegion later = takeChanges() - event->region(); !later.isEmpty()) update(later);
  const double ratio = devicePixelRatioF();
  QPainter painter(this);
  painter.scale(1 / ratio, 1 / ratio);
  for (const QRect& part : event->region()) stage_->paintPixels(painter, scaledOutwards(part, ratio));
}

void Window::resizeEvent(QResizeEvent*) {
  stage_->setSize(std::ceil(fromPixels(width())), std::ceil(fromPixels(height())));
}

void Window::mousePressEvent(QMouseEvent* event) {
  if (event->button() != Qt::LeftButton) return;
  if (auto* const field = dynamic_cast<TextField*>(stage_->focus())) field->finishComposing();
  // Handle the touch before the window takes the keyboard focus. Otherwise a layer that is shown only while the user
  // edits a text would close first, and the touch would reach the element below it. A text field keeps the focus if
  // this touch gave it the focus, or if the touch was a stray tap.
  const Element* const former = stage_->focus();
  setNextTouchAge(ageOf(*event));
  stage_->touchDown(onStage(event->position()));
  const bool isGiven = stage_->focus() != former || isStrayTap();
  if (!isGiven || !dynamic_cast<TextField*>(stage_->focus())) setFocus();
}

// Returns how many milliseconds ago the touch happened. Its timestamp comes from another clock. The smallest difference
// between the two clocks so far is in `apart_`; a greater difference means that the touch arrived late.
int Window::ageOf(const QMouseEvent& touch) {
  constexpr qint64 OLDEST_MS = 10'000;  // if a touch seems older, the clock of the events has restarted
  if (touch.timestamp() == 0) return 0;
  const qint64 apart = Clock::instance().ticks() - qint64(touch.timestamp());
  if (!apart_ || apart < *apart_ || apart - *apart_ > OLDEST_MS) apart_ = apart;
  return int(apart - *apart_);
}

void Window::mouseMoveEvent(QMouseEvent* event) {
  if (event->buttons() & Qt::LeftButton) stage_->touchMove(onStage(event->position()));
}

void Window::mouseReleaseEvent(QMouseEvent* event) {
  if (event->button() != Qt::LeftButton) return;
  stage_->touchUp(onStage(event->position()));
}

void Window::contextMenuEvent(QContextMenuEvent* event) {
  if (event->reason() != QContextMenuEvent::Mouse) return;
  for (Element* at = stage_->hit(onStage(event->pos())); at; at = at->parent())
    if (auto* const field = dynamic_cast<TextField*>(at)) return field->showMenu(event->globalPos());
}

void Window::wheelEvent(QWheelEvent* event) {
  const int pixels = event->pixelDelta().isNull() ? event->angleDelta().y() : event->pixelDelta().y();
  stage_->wheel(onStage(event->position()), fromPixels(pixels));
}

void Window::closeEvent(QCloseEvent* event) {
  event->setAccepted(!onClose);
  if (onClose) onClose();
}

void Window::keyPressEvent(QKeyEvent* event) {
  const auto key = event->key() == Qt::Key_Escape || event->key() == Qt::Key_Back    ? KeyEvent::BACK
                   : event->key() == Qt::Key_F1 || event->key() == Qt::Key_Menu      ? KeyEvent::MENU
                   : event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter ? KeyEvent::ENTER
                                                                                     : KeyEvent::OTHER;
  if (!stage_->pressKey(key)) QWidget::keyPressEvent(event);
}

bool Window::focusNextPrevChild(bool next) {
  return TextField::moveFocus(*stage_, next);
}

}  // namespace velmora
