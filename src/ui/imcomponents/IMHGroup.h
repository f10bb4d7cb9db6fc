#pragma once

#include "ui/imcomponents/IMGroup.h"

namespace velmora {

// A row of the older kit. No screen uses it yet.
class IMHGroup : public IMBoxGroup {
 public:
  IMHGroup() : IMBoxGroup(BoxLayout::HORIZONTAL) {}
};

}  // namespace velmora
