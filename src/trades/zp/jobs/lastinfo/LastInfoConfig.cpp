/*
 * Registers the manager of the last job as a bean and names the two user models set into its
 * public fields.
 */
#include "zp/ZPStartConfig.h"
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"

namespace velmora {

void ZPStartConfig::declareLastInfo() {
  bean<ZPLastInfoManager>("zpLastInfoManager")
      .with(&ZPLastInfoManager::userInfo, "userInfo")
      .with(&ZPLastInfoManager::zpUserInfo, "zpUserInfo");
}

}  // namespace velmora
