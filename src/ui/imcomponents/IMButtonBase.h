/*
 * Keeps the look of a button as plain fields and asks for a redraw when a setter changes one of
 * them. The setters for the state and the two background colours are virtual, so a subclass can
 * tie further work to them. Touches pass through onTouch() to the virtual mouseEventHandler(), and
 * a subclass paints the face by calling drawBackground() from its own drawing pass.
 */
#pragma once

#include "runtime/TouchEvent.h"
#include "ui/imcomponents/IMComponentBase.h"

namespace velmora {

// The base of the buttons in the older kit of widgets (ui/imcomponents). Listen to TouchEvent::CLICK for taps. No
// screen uses it yet.
class IMButtonBase : public IMComponentBase {
 public:
  static constexpr char BUTTON_STATE_NORMAL[] = "BUTTON_STATE_NORMAL";
  static constexpr char BUTTON_STATE_DOWN[] = "BUTTON_STATE_DOWN";

  IMButtonBase();

  const QString& state() const { return state_; }
  virtual void setState(const QString& state) { set(state_, state); }
  QRgb normalBackgroundColor() const { return normalBackgroundColor_; }
  virtual void setNormalBackgroundColor(QRgb color) { set(normalBackgroundColor_, color); }
  QRgb downBackgroundColor() const { return downBackgroundColor_; }
  virtual void setDownBackgroundColor(QRgb color) { set(downBackgroundColor_, color); }
  bool showBorder() const { return showBorder_; }
  void setShowBorder(bool show) { set(showBorder_, show); }
  QRgb borderColor() const { return borderColor_; }
  void setBorderColor(QRgb color) { set(borderColor_, color); }
  double backgroundRadius() const { return backgroundRadius_; }
  void setBackgroundRadius(double radius) { set(backgroundRadius_, radius); }

 protected:
  void drawBackground(double width, double height, double alpha = 1);
  virtual void mouseEventHandler(TouchEvent& event);

 private:
  // An equal value returns early and costs no redraw. Only the display list is invalidated, so a
  // subclass whose children or size depend on the value must invalidate those itself.
  template <class Value>
  void set(Value& field, const Value& value) {
    if (field == value) return;
    field = value;
    invalidateDisplayList();
  }
  void onTouch(TouchEvent& event) { mouseEventHandler(event); }

  QString state_ = BUTTON_STATE_NORMAL;
  // The alpha byte is left at 0 here, since the opacity is a separate argument of
  // drawBackground().
  QRgb normalBackgroundColor_ = 0xFF8B02, downBackgroundColor_ = 0xFF7902, borderColor_ = 0;
  bool showBorder_ = false;
  double backgroundRadius_ = 4;
};

}  // namespace velmora
