#pragma once

#include "services/calls/Call.h"
#include "services/calls/Caller.h"
#include "services/calls/Parameter.h"

namespace velmora {

// Calls to a whole address, with nothing of the merchant's identity: templates, the map's answers, suggestions.
class PlainCalls : public Caller {
 public:
  Call get(const QString& address, const Parameters& query = {});
};

}  // namespace velmora
