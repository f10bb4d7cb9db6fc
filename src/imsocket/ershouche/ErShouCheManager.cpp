#include "ershouche/ErShouChe.pb.h"
#include "imsocket/ershouche/IErShouChe.h"

namespace velmora {

ErShouCheManager::ErShouCheManager() : IErShouChe(CMD, {proto::ershouche::CPostCount::descriptor()}) {}

}  // namespace velmora
