#pragma once

#include "runtime/Tween.h"
#include "ui/component/Component.h"

namespace velmora {

// A small disc that fills with orange when there is something new.
class DynamicMessageIcon : public Component {
 public:
  bool hasNewMessage() const { return hasNewMessage_; }
  // Fills the disc if there is something new, else empties it. If the icon is already on the screen, the disc fills
  // gradually, within a second.
  void setHasNewMessage(bool hasNew);
  // How much of the disc is filled, in degrees.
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
