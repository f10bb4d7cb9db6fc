#include "services/recruiter/HireCalls.h"

#include "imsocket/IMSocket.h"
#include "imsocket/hire/IHire.h"

namespace velmora {

Call HireCalls::command(const QString& name, const Parameters& parameters, Cookie cookie) {
  HireHttpRequestReq item;
  item.cmd = name;
  item.method = HireHttpRequestMethodType::HIRE_HTTP_REQUEST_POST;
  item.postparam = pairsOf(parameters);
  return relayed<HireHttpRequestResp>(name, HIRE_ENVELOPE, IMSocket::hire(), &IHire::hireHttpRequestReq, item, cookie);
}

}  // namespace velmora
