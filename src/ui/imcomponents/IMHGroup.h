#pragma once

#include "ui/imcomponents/IMGroup.h"

namespace velmora {

// A row of the older kit.
class IMHGroup : public IMBoxGroup {
 public:
  IMHGroup() : IMBoxGroup(BoxLayout::HORIZONTAL) {}
};

}  // namespace velmora
