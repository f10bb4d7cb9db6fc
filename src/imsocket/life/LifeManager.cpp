#include "imsocket/life/ILife.h"
#include "life/Life.pb.h"

namespace velmora {

LifeManager::LifeManager() : ILife(CMD, {proto::life::CLifeApplyReq::descriptor()}) {}

}  // namespace velmora
