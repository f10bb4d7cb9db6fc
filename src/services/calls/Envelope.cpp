/*
 * Checks a web server's answer step by step: first its shape, then its code, and only then hands
 * out the data.
 */
#include "services/calls/Envelope.h"

namespace velmora {

Outcome<Json> Envelope::open(const Json& page) const {
  if (!page.isObject()) return Failure{ResultCode::FAIL_SERVER};
  const Json verdict = page[code];
  if (!isRefusal(verdict)) return page[data];
  if (!verdict.hasValue()) return Failure{ResultCode::FAIL_SERVER};
  return Failure{ResultCode::FAIL_OTHER_SERVER, page[message].text(), verdict.toInt()};
}

}  // namespace velmora
