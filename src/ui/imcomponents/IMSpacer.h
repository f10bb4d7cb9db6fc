#pragma once

#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// Nothing but room.
class IMSpacer : public IIMComponent<Element> {};

}  // namespace velmora
