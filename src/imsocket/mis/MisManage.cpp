/*
 * Sets up the "mis" service with its command and a message descriptor.
 */
#include "imsocket/mis/IMis.h"
#include "mis/Mis.pb.h"

namespace velmora {

MisManage::MisManage() : IMis(CMD, {proto::mis::CComplainReq::descriptor()}) {}

}  // namespace velmora
