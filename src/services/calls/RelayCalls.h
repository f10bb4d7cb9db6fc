#pragma once

#include "services/calls/LineCalls.h"
#include "services/calls/Parameter.h"

namespace velmora {

// Calls of the site's web servers that the IM server makes for the merchant, to a whole address.
class RelayCalls : public LineCalls {
 public:
  Call get(const QString& address, const Parameters& query = {}, Cookie cookie = Cookie::REFRESHING);
  Call post(const QString& address, const Parameters& form = {}, Cookie cookie = Cookie::REFRESHING);

 private:
  Call call(int method, const QString& address, const Parameters& form, Cookie cookie);
};

}  // namespace velmora
