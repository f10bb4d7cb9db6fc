#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// Something speaks against it, as things stand now.
bool isRefusal(const Failure& failure);

}  // namespace velmora
