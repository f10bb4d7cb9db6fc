#pragma once

#include "forms/builder/FormPart.h"

namespace velmora {

// The widgets that every post template may name. A trade with widgets of its own adds them to its copy.
FormRegistry postWidgets();

}  // namespace velmora
