#pragma once

#include "runtime/Container.h"
#include "runtime/Damage.h"
#include "runtime/Subscription.h"
#include "runtime/TouchEvent.h"

class QWidget;

namespace velmora {

// The root of the display tree. It updates the layout before each frame, sends touches to the element under the finger,
// and sends the device's keys to its own listeners. A test can use it without a window.
class Stage : public Container {
 public:
  static constexpr char ACTIVATE[] = "activate";
  static constexpr char DEACTIVATE[] = "deactivate";
  // A shorter movement is only the finger's tremble during a tap: it neither scrolls nor leaves the pressed element.
  static constexpr double SLOP = 12;
  // A touch that ends this far from its start was a drag: it taps nothing, even if it never left the pressed element.
  static constexpr double DRAG = 5 * SLOP;

  Stage(double width, double height);
  ~Stage() override;

  // Device pixels for each pixel of the simulated phone screen: more than 1 on a desktop that enlarges its windows.
  void setPixelRatio(double ratio) { pixelRatio_ = ratio; }
  double pixelRatio() const { return pixelRatio_; }

  // Sets the function that is called when a frame differs from the one before.
  void setOnPaint(std::function<void()> changed) { changed_ = std::move(changed); }
  // Returns the device pixels that have changed since the last call. The caller must paint them anew.
  [[nodiscard]] QRegion takeChanges();
  // Paints a part of the stage on white. `part` and the painter's units are device pixels. Call takeChanges() first.
  void paintPixels(QPainter& painter, const QRect& part);
  // Calls the function before each frame in which the tree has changed, after the layout was updated. Native widgets
  // use it to follow their elements.
  [[nodiscard]] Subscription onFrame(std::function<void()> run) const { return beforeFrame_.add(std::move(run)); }
  // Updates the layout and returns the current frame.
  QImage picture();

  // Touches and keys, from the window or from a test.
  void touchDown(const QPointF& at);
  void touchMove(const QPointF& at);
  void touchUp(const QPointF& at);
  void wheel(const QPointF& at, double delta);
  void tap(const QPointF& at);
  // Returns false if no listener has called preventDefault() for the key. The platform then does its default action.
  bool pressKey(KeyEvent::Key key);

  // Lets `element` take over the current touch, for example to scroll: it receives the rest of the touch, and no click
  // follows. If another element was pressed, that one receives OUT. Returns false if another element has already taken
  // over the touch, or if no element is pressed.
  bool takeTouch(Element* element);

  // The focus is the element that receives keyboard input, such as a text field; null if there is none. An element
  // receives FOCUS_IN when it gets the focus, and FOCUS_OUT when it loses it.
  static constexpr char FOCUS_IN[] = "focusIn";
  static constexpr char FOCUS_OUT[] = "focusOut";
  Element* focus() const { return focus_.lock().get(); }
  void setFocus(Element* element);

  // The part of the stage that the soft keyboard covers; empty while the keyboard is closed. The text field for which
  // the keyboard has opened sends these events, and they bubble: ACTIVATE when this part has appeared or changed, and
  // DEACTIVATE when the keyboard has closed.
  static constexpr char SOFT_KEYBOARD_ACTIVATE[] = "softKeyboardActivate";
  static constexpr char SOFT_KEYBOARD_DEACTIVATE[] = "softKeyboardDeactivate";
  const QRectF& softKeyboardRect() const { return keyboard_; }
  void setSoftKeyboardRect(const QRectF& area);

  // The window that carries native text fields and web pages; null in a test without one.
  QWidget* host() const { return host_; }
  void setHost(QWidget* host) {
    if (!host) setFocus(nullptr);  // closes the focused field's native text input, which lies in this window
    host_ = host;
  }

 private:
  friend class Element;
  void forget(Element* element);  // called when an element leaves the stage
  void schedulePaint();
  void frame();
  std::shared_ptr<Element> elementAt(const QPointF& at);
  bool isOn(const Element& pressed, const QPointF& at);
  bool isReached(const Element& pressed);
  void clearTouch();

  std::function<void()> changed_;
  Callbacks<> beforeFrame_;
  Subscription frames_;
  Damage damage_;
  double pixelRatio_ = 1;
  bool dirty_ = true;
  QWidget* host_ = nullptr;
  std::shared_ptr<Element> pressed_, taker_;
  std::weak_ptr<Element> focus_, typedInto_;
  QRectF keyboard_;
  bool inside_ = false;          // the finger has not left the pressed element
  QPointF downAt_, downInside_;  // where the touch began, in coordinates of the stage and of the pressed element
};

}  // namespace velmora
