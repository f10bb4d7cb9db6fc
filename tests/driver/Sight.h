#pragma once

#include "driver/Target.h"
#include "runtime/Stage.h"

namespace velmora {

// The things on the stage at one moment. They are valid only until the app continues.
class Sight {
 public:
  struct Thing {
    Element* element;
    QRectF area;   // the part that is not clipped, in coordinates of the stage
    QString text;  // the prompt, if the thing is an empty field
    bool inPopUp;

    QPointF middle() const { return area.center(); }
  };
  using Things = std::vector<Thing>;

  explicit Sight(Stage& stage);

  // All elements within the screen, from back to front. Later ones may hide earlier ones.
  const Things& things() const { return things_; }
  // Whether nothing opaque covers the thing's middle. Pop-ups do not count.
  bool isSeen(const Thing& thing) const;
  // Whether a touch reaches the thing: it is visible, and no pop-up or cover is in the way.
  bool isReached(const Thing& thing) const;

  // These return only visible things, from top to bottom and from left to right; those in pop-ups come last.
  Things texts(const Element* within = nullptr) const;
  Things seen(const Target& target) const { return find(target, &Sight::isSeen); }
  Things reached(const Target& target) const { return find(target, &Sight::isReached); }
  // Returns the topmost pop-up; null if there is none.
  const Element* popUp() const;
  // Returns the largest list or scroller that can be touched; nullopt if there is none.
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

// Returns how far a list or scroller is scrolled; nullopt for other elements.
std::optional<double> scrollPositionOf(const Element& element);

}  // namespace velmora
