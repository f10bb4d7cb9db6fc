#pragma once

#include "forms/builder/FormPart.h"

namespace velmora {

// Returns the widgets that every post template may name. A trade with widgets of its own adds them to the returned map.
FormRegistry postWidgets();

}  // namespace velmora
