#pragma once

#include <QtCore/QPointer>
#include <QtWidgets/QWidget>

#include "runtime/Clock.h"
#include "runtime/Element.h"
#include "runtime/Subscription.h"

namespace velmora {

// Marks what floats on the stage for a moment, such as a hint. A widget below it stays in use, with a hole in its
// place.
struct FloatsAboveWidgets {};

// Lays a widget of the platform over an element that is on a stage with a window, for what the platform must do itself.
//
// The widget follows the element's place, clipping and visibility. While the element slides, fades or lies below
// something else, the widget is out of sight, keeps the keyboard, and the element draws itself. It goes with this
// object.
class NativeWidget : public CallbackOwner {
 public:
  // The area is the part of the element that the widget takes.
  NativeWidget(Element& element, std::unique_ptr<QWidget> widget, const QRectF& area);
  ~NativeWidget();
  NativeWidget(const NativeWidget&) = delete;
  NativeWidget& operator=(const NativeWidget&) = delete;

  void setArea(const QRectF& area);
  // The widget shows now, so the element need not.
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
