/*
 * An element without content or drawing of its own, for blank room in a layout.
 */
#pragma once

#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

class IMSpacer : public IIMComponent<Element> {};

}  // namespace velmora
