#include "zp/ZPStartConfig.h"
#include "zp/stream/ZPNewsManager.h"

namespace velmora {

void ZPStartConfig::declareStream() {
  bean<ZPNewsManager>("zpNewsManager").with(&ZPNewsManager::zpUserInfo, "zpUserInfo");
  bean<ZPGetFreeResumeManager>("zpGetFreeResumeManager").with(&ZPGetFreeResumeManager::zpUserInfo, "zpUserInfo");
}

}  // namespace velmora
