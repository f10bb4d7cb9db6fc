#pragma once

#include <functional>

#include "runtime/Element.h"
#include "runtime/TouchEvent.h"

namespace velmora {

// What opens on a screen without being a pop-up, such as a menu or a search, holds one of these: the device's back key
// then closes it before it leaves the screen.
class ClosesOnBack : public CallbackOwner {
 public:
  // The function closes what is open; false when nothing is.
  ClosesOnBack(const Element& part, std::function<bool()> close);
  // A cover that a tap anywhere takes away: the key does what the tap does.
  explicit ClosesOnBack(Element& cover);
  ~ClosesOnBack();

 private:
  void onKey(KeyEvent& event);

  const Element& part_;
  const std::function<bool()> close_;
};

}  // namespace velmora
