#pragma once

#include "screens/Pressable.h"
#include "ui/component/Group.h"

namespace velmora {

// A white stripe that is one target for taps, and darker while a finger is down on it.
class PressableStripe : public Pressable<Group> {
 public:
  static constexpr double MARGIN = 30;  // at the sides

  PressableStripe(double height, std::function<void()> tapped);

  // A hidden stripe takes up no space.
  void setVisible(bool visible) override;

 protected:
  // Draws no line along the bottom: the second argument of drawGround() is where the line begins, here at the right
  // edge.
  void drawBackground(double width, double) override { drawGround(PLAIN, width); }
};

}  // namespace velmora
