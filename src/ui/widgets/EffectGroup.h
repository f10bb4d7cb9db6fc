#pragma once

#include <list>

#include "runtime/Tween.h"
#include "ui/component/Group.h"

namespace velmora {

// The layer over a screen in which a row flies to where it has gone: a round picture of the row's left end travels
// along a curve and shrinks. Flights may overlap. The layer fills its parent and takes no touches.
class EffectGroup : public Group {
 public:
  static constexpr char EFFECT_BEGIN[] = "effectBegin";
  static constexpr char EFFECT_COMPLETE[] = "effectComplete";

  explicit EffectGroup(double seconds = 1);

  // What flies next. Null is ignored.
  void setEffectTarget(const std::shared_ptr<Element>& target);
  // To a point of the layer, as fromStage() gives it; landed() follows this flight and no other. False, and nothing
  // follows, when the target is not on the screen.
  bool play(const QPointF& to, std::function<void()> landed = {});

 private:
  const double seconds_;
  std::weak_ptr<Element> effectTarget_;
  std::list<Tween> flights_;
};

}  // namespace velmora
