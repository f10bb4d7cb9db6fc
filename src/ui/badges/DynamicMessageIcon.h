#pragma once

#include "runtime/Tween.h"
#include "ui/component/Component.h"

namespace velmora {

// A small disc that fills with orange when there is something new.
class DynamicMessageIcon : public Component {
 public:
  bool hasNewMessage() const { return hasNewMessage_; }
  // Once it is shown, the filling takes a second.
  void setHasNewMessage(bool hasNew);
  // How much of it is filled, in degrees.
  double angle() const { return angle_; }
  void setAngle(double angle);

 protected:
  void createChildren() override;
  void measure() override;
  void drawBackground(double width, double height) override;

 private:
  void drawSlice();
  void drawCentre();

  bool hasNewMessage_ = false;
  double angle_ = 0;
  std::shared_ptr<Element> slice_, centre_;
  Tween sweep_;
};

}  // namespace velmora
