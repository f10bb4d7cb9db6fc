#pragma once

#include <functional>

#include "runtime/Element.h"
#include "runtime/TouchEvent.h"

namespace velmora {

// Makes the device's back key close a part of a screen, such as an open menu, and not the whole screen. Make this
// object a member of that part. Pop-ups do not need it.
class ClosesOnBack : public CallbackOwner {
 public:
  // `close` closes the part. It returns false if nothing was open; the back key then applies to the screen.
  ClosesOnBack(const Element& part, std::function<bool()> close);
  // For a cover that closes when it is tapped anywhere: the back key closes it by sending it a tap.
  explicit ClosesOnBack(Element& cover);
  ~ClosesOnBack();

 private:
  void onKey(KeyEvent& event);

  const Element& part_;
  const std::function<bool()> close_;
};

}  // namespace velmora
