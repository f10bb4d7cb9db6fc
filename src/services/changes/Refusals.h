#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// Something speaks against it, as things stand now.
bool isRefusal(const Failure& failure);
// With these words, if it is a refusal that brings none.
Failure withReason(Failure failure, const QString& reason);

}  // namespace velmora
