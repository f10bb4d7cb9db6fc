#pragma once

#include "runtime/Scroller.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The scroller of the older kit, for forms. No screen uses it yet.
class IMScroller : public IIMComponent<Scroller> {
 public:
  void im_MinHeight(double height) { setMinSize(0, height); }
};

}  // namespace velmora
