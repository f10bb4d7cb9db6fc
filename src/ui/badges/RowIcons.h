#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// Shows whether a friend is online, at a computer or by phone. When the friend goes offline, the last picture stays:
// hide the icon then.
class IMFriendStateIcon : public Component {
 public:
  int state() const { return state_; }
  void setState(int state) { change(state_, state); }
  int mobileState() const { return mobileState_; }
  void setMobileState(int state) { change(mobileState_, state); }

 protected:
  void createChildren() override;
  void commitProperties() override;
  void layoutContents(double width, double height) override;

 private:
  void change(int& field, int value);

  int state_ = 0, mobileState_ = 0;
  std::shared_ptr<RichBitmapImage> picture_;
};

// The mark of a row that can be opened and closed. It points right while the row is closed, else down.
class IMNextIcon : public Component {
 public:
  static constexpr char TRIANGLE[] = "triangle";
  static constexpr char ARROW[] = "arrow";

  explicit IMNextIcon(const QString& type = TRIANGLE) : type_(type) {}

  const QString& state() const { return state_; }
  void setState(const QString& state);
  QRgb color() const { return color_; }
  void setColor(QRgb color);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const QString type_;
  QString state_ = "close";
  QRgb color_ = 0x99928D;
};

// A label with a picture to its left, outside the label's own area. iconX() is the picture's position, which is
// negative: move the label to the right by that distance to make room. No screen uses it yet.
class IconLabel : public Label {
 public:
  // Sent when the picture has loaded. Only from then on, iconX() takes the picture's width into account.
  static constexpr char ICON_LOAD_COMPLETE[] = "iconLoadComplete";

  using Label::Label;

  const std::shared_ptr<RichBitmapImage>& icon();
  void setIconSource(const QString& source) { icon()->setSource(source); }
  double iconX() const;

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;

 private:
  void onIcon(EventObject& event);

  std::shared_ptr<RichBitmapImage> icon_;
};

// A white speech bubble that points to the left.
class Bubble : public Component {
 protected:
  void measure() override;
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
