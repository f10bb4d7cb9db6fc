#pragma once

#include "ui/component/ElementPlacing.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The base of the drawn widgets of the older kit. Touches pass through it until a subclass turns them on.
class IMComponentBase : public IIMComponent<Element>, protected ElementPlacing {
 public:
  IMComponentBase() { mouseEnabled = mouseChildren = false; }
};

}  // namespace velmora
