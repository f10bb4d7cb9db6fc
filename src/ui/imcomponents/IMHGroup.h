#pragma once

#include "ui/imcomponents/IMGroup.h"

namespace velmora {

// A container of the older kit of widgets (ui/imcomponents) that places its children side by side. No screen uses it.
// The newer kit (ui/component) has HGroup instead.
class IMHGroup : public IMBoxGroup {
 public:
  IMHGroup() : IMBoxGroup(BoxLayout::HORIZONTAL) {}
};

}  // namespace velmora
