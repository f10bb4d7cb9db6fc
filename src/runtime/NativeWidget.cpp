#include "runtime/NativeWidget.h"

#include "runtime/Stage.h"

namespace velmora {
namespace {

// An element that moves twice within this time counts as sliding. Once it has not moved for this time, it counts as
// resting again.
constexpr int REST_MS = 80;
constexpr int OUT_OF_SIGHT = -30000;

QRect inWindow(const QRectF& onStage) {
  const QPoint from = (onStage.topLeft() * toPixels(1)).toPoint(), to = (onStage.bottomRight() * toPixels(1)).toPoint();
  return {from, QSize(to.x() - from.x(), to.y() - from.y())};
}

bool floats(const Element& element) {
  return element.parent() == element.stage() && dynamic_cast<const FloatsAboveWidgets*>(&element);
}

bool isPartOfFloat(const Element* element) {
  while (element && !floats(*element)) element = element->parent();
  return element;
}

}  // namespace

NativeWidget::NativeWidget(Element& element, std::unique_ptr<QWidget> widget, const QRectF& area)
    : element_(element), clip_(new QWidget(element.stage()->host())), widget_(widget.release()), area_(area) {
  clip_->setFocusPolicy(Qt::NoFocus);
  widget_->setParent(clip_);
  at_ = element_.toStage({});
  movedAt_ = Clock::instance().ticks() - REST_MS;
  frames_ = element_.stage()->onFrame([this] { follow(); });
  follow();
  clip_->show();
}

// Uses deleteLater(), since the widget may be handling an event.
NativeWidget::~NativeWidget() {
  if (!clip_) return;
  if (clip_->isAncestorOf(QApplication::focusWidget())) clip_->parentWidget()->setFocus();
  clip_->hide();
  clip_->deleteLater();
}

void NativeWidget::setArea(const QRectF& area) {
  area_ = area;
  follow();
}

void NativeWidget::follow() {
  if (!clip_ || !widget_ || !element_.stage()) return;
  if (const QPointF at = element_.toStage({}); std::exchange(at_, at) != at) {
    const qint64 now = Clock::instance().ticks();
    sliding_ = sliding_ || now - movedAt_ < REST_MS;
    movedAt_ = now;
    if (sliding_) {
      rest_.start(REST_MS, [this] {
        sliding_ = false;
        follow();
      });
    }
  }
  const QRect part = sliding_ ? QRect() : inWindow(seenPart());
  const QRegion open = withoutFloats(part);
  if (open.isEmpty()) {
    clip_->move(OUT_OF_SIGHT, 0);
  } else {
    clip_->setGeometry(part);
    leaveOpen(open == part ? QRegion() : open.translated(-part.topLeft()));
  }
  // Update the size of a hidden widget, too: while a web page is hidden, its element shows a picture of the widget.
  widget_->setGeometry(inWindow(area_.translated(at_)).translated(-part.topLeft()));
  if (std::exchange(seen_, !open.isEmpty()) != !open.isEmpty()) element_.repaint();
}

// Shows only this part of the widget, so that hints are visible in the rest; an empty region shows all of it. Repaints
// the widget: otherwise a hint that has closed would stay visible over a web page.
void NativeWidget::leaveOpen(const QRegion& mask) {
  if (clip_->mask() == mask) return;
  clip_->setMask(mask);
  for (QWidget* const part : clip_->findChildren<QWidget*>()) part->update();
}

QRectF NativeWidget::seenPart() const {
  const Stage* const stage = element_.stage();
  QRectF part = area_.translated(at_) & QRectF(0, 0, stage->width(), stage->height());
  for (const Element* at = &element_; at != stage; at = at->parent()) {
    if (!at->visible() || at->alpha() < 1 || at->scale() != 1 || at->rotation() != 0) return {};
    if (at->clipped()) part &= QRectF(at->toStage({}), QSizeF(at->width(), at->height()));
  }
  return covered(part) ? QRectF() : part;
}

// Whether another element lies above this part of the stage, so that it would receive a touch in the middle of the part
// or near one of its corners. Elements that float above the screen, such as hints, do not count.
bool NativeWidget::covered(const QRectF& part) const {
  const QRectF inner = part.adjusted(1, 1, -1, -1);
  for (const QPointF& point :
       {inner.center(), inner.topLeft(), inner.topRight(), inner.bottomLeft(), inner.bottomRight()}) {
    const Element* const above = element_.stage()->hit(point);
    if (above && !above->contains(&element_) && !element_.contains(above) && !isPartOfFloat(above)) return true;
  }
  return false;
}

QRegion NativeWidget::withoutFloats(const QRect& part) const {
  QRegion open = part;
  const Stage& stage = *element_.stage();
  for (int i = 0; i < stage.numChildren(); ++i)
    if (const Element& one = *stage.childAt(i); floats(one) && one.visible())
      open -= inWindow({one.toStage({}), QSizeF(one.width(), one.height())});
  return open;
}

}  // namespace velmora
