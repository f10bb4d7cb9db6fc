#pragma once

#include "driver/Target.h"
#include "runtime/Stage.h"

namespace velmora {

// What is on the stage at one moment, as an eye finds it. It is good until the app goes on.
class Sight {
 public:
  struct Thing {
    Element* element;
    QRectF area;   // what is not clipped of it, on the stage
    QString text;  // of an empty field its prompt
    bool inPopUp;

    QPointF middle() const { return area.center(); }
  };
  using Things = std::vector<Thing>;

  explicit Sight(Stage& stage);

  // All that lies within the screen, back to front; it may be hidden by what follows.
  const Things& things() const { return things_; }
  // Nothing opaque lies over its middle. Pop-ups hide nothing.
  bool isSeen(const Thing& thing) const;
  // A finger gets there: it is seen, and no pop-up or cover is in the way.
  bool isReached(const Thing& thing) const;

  // These go from the top down and from left to right, and give only what is seen.
  Things texts(const Element* within = nullptr) const;
  Things seen(const Target& target) const { return find(target, &Sight::isSeen); }
  Things reached(const Target& target) const { return find(target, &Sight::isReached); }
  // The topmost one, or null.
  const Element* popUp() const;
  // The largest list or scroller that a finger reaches.
  std::optional<Thing> scrollArea() const;

 private:
  using Filter = bool (Sight::*)(const Thing&) const;
  void look(Element& element, QRectF clip, bool inPopUp);
  Element* over(const Thing& thing) const;
  Things find(const Target& target, Filter filter) const;
  Things all(const std::function<bool(const Thing&)>& fits, Filter filter) const;

  Stage& stage_;
  Element* popUps_ = nullptr;
  Things things_;
};

// How far a list or scroller is scrolled; none for other elements.
std::optional<double> scrollPositionOf(const Element& element);

}  // namespace velmora
