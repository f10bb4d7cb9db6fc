#pragma once

#include "runtime/Tween.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// The base of buttons. Listen to TouchEvent::CLICK for taps. A disabled button sends clicks, too: ignore them if
// disable() returns true.
class ButtonBase : public Component {
 public:
  static constexpr char BUTTON_NORMAL[] = "BUTTON_NORMAL";
  static constexpr char BUTTON_DOWN[] = "BUTTON_DOWN";
  static constexpr char BUTTON_DISABLE[] = "BUTTON_DISABLE";

  ButtonBase();

  const QString& state() const { return _state; }
  virtual void setState(const QString& state);
  bool disable() const { return _disable; }
  void setDisable(bool disable);
  QRgb backgroundNormalColor() const { return normalColor_; }
  QRgb backgroundDownColor() const { return downColor_; }
  void setBackgroundNormalColor(QRgb color) { setFaceColor(normalColor_, color, BUTTON_NORMAL); }
  void setBackgroundDownColor(QRgb color) { setFaceColor(downColor_, color, BUTTON_DOWN); }

  // Whether the background is redrawn at once when the button is pressed or gets another colour. The derived class
  // Button sets this to false: its colours come from its style, and change gradually.
  bool updateBackground = true;

  void setLayoutSize(double width, double height) override;

 protected:
  virtual void mouseEventHandler(TouchEvent& event);

  QString _state = BUTTON_NORMAL;
  bool _disable = false;
  bool _drawBackgroundFlag = true;  // the background must be redrawn in the next layout pass

 private:
  void onTouch(TouchEvent& event) { mouseEventHandler(event); }
  void setFaceColor(QRgb& field, QRgb color, const char* state);

  QRgb normalColor_ = 0, downColor_ = 0;
};

// The push button: a caption, an icon if showIcon is set, and a rounded face from its style.
class Button : public ButtonBase {
 public:
  Button() { updateBackground = false; }
  explicit Button(const Style& style, const QString& text = {}) : Button() {
    setStyle(style);
    setText(text);
  }

  const QString& text() const { return text_; }
  void setText(const QString& text);
  const QString& icon() const { return icon_; }
  void setIcon(const QString& icon);
  // Changes only the button's size, in spite of the name. With "left", there is no extra room around the caption. All
  // other values mean the usual size. Set it before the button is first shown.
  const QString& align() const { return align_; }
  void setAlign(const QString& align);

  bool showIcon = false;        // set it before the button is added to a parent; later changes have no effect
  bool fixLabelLength = false;  // cuts a caption that does not fit between the button's margins; no effect with an icon
  QRgb _backgroundColor = 0;    // the current background colour, which changes gradually when the button is pressed

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;
  void updateBackgroundColor();

  std::shared_ptr<Label> _textDisplay;
  std::shared_ptr<RichBitmapImage> _iconDisplay;

 private:
  void fadeFace(QRgb to);

  QString text_, icon_, align_ = "center";
  bool textChanged_ = false, iconChanged_ = false;
  Tween press_;
};

}  // namespace velmora
