/*
 * Passes the "vip" command and the CVipInfo descriptor to IVip.
 */
#include "imsocket/vip/IVip.h"
#include "vip/Vip.pb.h"

namespace velmora {

VipManager::VipManager() : IVip(CMD, {proto::vip::CVipInfo::descriptor()}, Unreadable::FAILS) {}

}  // namespace velmora
