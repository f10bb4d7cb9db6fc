#pragma once

#include "forms/builder/IParm.h"

namespace velmora {

// Offers the field's choices on a wheel, and sets the field to the one that the merchant confirms.
void pickChoice(IParm& field);

}  // namespace velmora
