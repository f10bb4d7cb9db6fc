#pragma once

#include "runtime/Container.h"
#include "runtime/Damage.h"
#include "runtime/Subscription.h"
#include "runtime/TouchEvent.h"

class QWidget;

namespace velmora {

// The root of the display tree: what the window shows, or a test without a window. It brings the tree in order before
// each frame, finds out whom a touch is for, and tells the keys of the device to its own listeners.
class Stage : public Container {
 public:
  static constexpr char ACTIVATE[] = "activate";
  static constexpr char DEACTIVATE[] = "deactivate";
  // A finger may tremble this far and still tap.
  static constexpr double SLOP = 12;
  // From this far on it has dragged, and taps nothing, even if it never left what it pressed.
  static constexpr double DRAG = 5 * SLOP;

  Stage(double width, double height);
  ~Stage() override;

  // Pixels of the device to one of the screen that we play: more than 1 on a desktop that enlarges its windows.
  void setPixelRatio(double ratio) { pixelRatio_ = ratio; }
  double pixelRatio() const { return pixelRatio_; }

  // Called when a frame differs from the one before.
  void setOnPaint(std::function<void()> changed) { changed_ = std::move(changed); }
  // The pixels of the device that have changed since the last call. Whoever shows the stage paints them anew.
  [[nodiscard]] QRegion takeChanges();
  // Paints these pixels on white, with a painter that counts in them. Take the changes first.
  void paintPixels(QPainter& painter, const QRect& part);
  // Called before each frame in which the tree has changed, with all passes done: for what the platform lays over the
  // stage.
  [[nodiscard]] Subscription onFrame(std::function<void()> run) const { return beforeFrame_.add(std::move(run)); }
  // The frame as it is now, all passes done.
  QImage picture();

  // Touches and keys, from the window or from a test.
  void touchDown(const QPointF& at);
  void touchMove(const QPointF& at);
  void touchUp(const QPointF& at);
  void wheel(const QPointF& at, double delta);
  void tap(const QPointF& at);
  // False when nobody took the key: the platform then does what it does by itself.
  bool pressKey(KeyEvent::Key key);

  // From here on the running touch is a movement of this element, such as scrolling: whoever was pressed hears OUT, no
  // click follows, and moves go to the element. False when another one has it already.
  bool takeTouch(Element* element);

  // Where the keys of a keyboard go, if anywhere: a text field, for one.
  static constexpr char FOCUS_IN[] = "focusIn";
  static constexpr char FOCUS_OUT[] = "focusOut";
  Element* focus() const { return focus_.lock().get(); }
  void setFocus(Element* element);

  // The part of the stage that the device's soft keyboard covers; empty while it is away. Its coming and going is sent
  // from the element that has the focus, and bubbles.
  static constexpr char SOFT_KEYBOARD_ACTIVATE[] = "softKeyboardActivate";
  static constexpr char SOFT_KEYBOARD_DEACTIVATE[] = "softKeyboardDeactivate";
  const QRectF& softKeyboardRect() const { return keyboard_; }
  void setSoftKeyboardRect(const QRectF& area);

  // The window that carries native text fields and web pages; null in a test without one.
  QWidget* host() const { return host_; }
  void setHost(QWidget* host) {
    if (!host) setFocus(nullptr);  // what is being typed lies in the window
    host_ = host;
  }

 private:
  friend class Element;
  void forget(Element* element);  // it left the tree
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
  bool inside_ = false;          // the finger is still on what it pressed
  QPointF downAt_, downInside_;  // on the stage, and in what was pressed
};

}  // namespace velmora
