#pragma once

#include <list>

#include "runtime/Tween.h"
#include "ui/component/Group.h"

namespace velmora {

// An animation that shows the user where a row has gone: a small picture of the row flies there. It is a layer over the
// screen, and takes no touches.
class EffectGroup : public Group {
 public:
  static constexpr char EFFECT_BEGIN[] = "effectBegin";
  static constexpr char EFFECT_COMPLETE[] = "effectComplete";

  explicit EffectGroup(double seconds = 1);

  // Sets the row whose picture play() moves across the screen. Null changes nothing.
  void setEffectTarget(const std::shared_ptr<Element>& target);
  // Lets a small picture of the row fly to the point `to`, in coordinates of this layer, and then calls `landed`. If
  // the row is not on the screen, returns false and does nothing else.
  bool play(const QPointF& to, std::function<void()> landed = {});

 private:
  const double seconds_;
  std::weak_ptr<Element> effectTarget_;
  std::list<Tween> flights_;
};

}  // namespace velmora
