#pragma once

#include "runtime/Scroller.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// A scroller for forms that are made of the older kit of widgets (ui/imcomponents). No screen uses it.
class IMScroller : public IIMComponent<Scroller> {
 public:
  void im_MinHeight(double height) { setMinSize(0, height); }
};

}  // namespace velmora
