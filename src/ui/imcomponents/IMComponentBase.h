#pragma once

#include "ui/component/ElementPlacing.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The base of those widgets in ui/imcomponents that draw themselves, such as IMCheckBox. Touches go to what lies below
// the widget, unless a subclass sets mouseEnabled.
class IMComponentBase : public IIMComponent<Element>, protected ElementPlacing {
 public:
  IMComponentBase() { mouseEnabled = mouseChildren = false; }
};

}  // namespace velmora
