#pragma once

#include "services/calls/LineCalls.h"
#include "services/calls/Parameter.h"

namespace velmora {

// Sends requests to the site's web servers, by their full address. The IM server relays them. If a request changes
// something, call changing() on the returned Call, before you send it: otherwise it may be sent twice.
class RelayCalls : public LineCalls {
 public:
  Call get(const QString& address, const Parameters& query = {}, Cookie cookie = Cookie::REFRESHING);
  Call post(const QString& address, const Parameters& form = {}, Cookie cookie = Cookie::REFRESHING);

 private:
  Call call(int method, const QString& address, const Parameters& form, Cookie cookie);
};

}  // namespace velmora
