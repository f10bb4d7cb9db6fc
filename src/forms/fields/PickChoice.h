#pragma once

#include "forms/builder/IParm.h"

namespace velmora {

// Offers the field's choices on a wheel, and writes the one that the merchant confirms into it.
void pickChoice(IParm& field);

}  // namespace velmora
