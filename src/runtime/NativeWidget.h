#pragma once

#include <QtCore/QPointer>
#include <QtWidgets/QWidget>

#include "runtime/Clock.h"
#include "runtime/Element.h"
#include "runtime/Subscription.h"

namespace velmora {

// Marks an element that is shown above the screen for a short time, such as a hint. Add it directly to the stage: a web
// page or text input below it then stays visible and usable around it.
struct FloatsAboveWidgets {};

// Shows a native widget over an element, such as a text input or a web page. The element's stage must have a window.
//
// The widget moves with the element. While the element slides, fades or is covered, the widget is out of sight but
// keeps the keyboard focus, and the element must draw itself. Destroying this object destroys the widget.
class NativeWidget : public CallbackOwner {
 public:
  // `area` is the part of the element that the widget covers.
  NativeWidget(Element& element, std::unique_ptr<QWidget> widget, const QRectF& area);
  ~NativeWidget();
  NativeWidget(const NativeWidget&) = delete;
  NativeWidget& operator=(const NativeWidget&) = delete;

  void setArea(const QRectF& area);
  // Whether the widget is visible now, so that the element need not draw itself.
  bool seen() const { return seen_; }

 private:
  void follow();
  void leaveOpen(const QRegion& mask);
  QRectF seenPart() const;
  bool covered(const QRectF& part) const;
  QRegion withoutFloats(const QRect& part) const;

  Element& element_;
  QPointer<QWidget> clip_, widget_;
  QRectF area_;
  QPointF at_;
  qint64 movedAt_ = 0;
  bool sliding_ = false, seen_ = false;
  Timer rest_;
  Subscription frames_;
};

}  // namespace velmora
