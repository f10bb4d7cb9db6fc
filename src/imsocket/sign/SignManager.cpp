/*
 * Binds the sign service to its command name and a protobuf request descriptor.
 */
#include "imsocket/sign/ISign.h"
#include "sign/Sign.pb.h"

namespace velmora {

SignManager::SignManager() : ISign(CMD, {proto::sign::CGetStateReq::descriptor()}) {}

}  // namespace velmora
