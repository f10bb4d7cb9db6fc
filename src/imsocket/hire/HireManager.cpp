#include "hire/Hire.pb.h"
#include "imsocket/hire/IHire.h"

namespace velmora {

HireManager::HireManager() : IHire(CMD, {proto::hire::CHireHttpRequestReq::descriptor()}) {}

}  // namespace velmora
