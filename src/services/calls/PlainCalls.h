#pragma once

#include "services/calls/Call.h"
#include "services/calls/Caller.h"
#include "services/calls/Parameter.h"

namespace velmora {

// Calls to a full address. This class adds no data that identify the merchant, such as a cookie, but the caller's
// `query` may contain some. It is used for templates, maps, suggestions and invitations. If a request changes
// something, call changing() on the returned Call, before you send it: otherwise it may be sent twice.
class PlainCalls : public Caller {
 public:
  Call get(const QString& address, const Parameters& query = {});
};

}  // namespace velmora
