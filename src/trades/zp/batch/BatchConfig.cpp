#include "zp/ZPStartConfig.h"
#include "zp/batch/ZPBatchJobPublishModel.h"

namespace velmora {

void ZPStartConfig::declareBatch() {
  bean<ZPBatchJobPublishModel>(ZPBatchEvent::MODEL)
      .with(&ZPBatchJobPublishModel::userInfo, "userInfo")
      .with(&ZPBatchJobPublishModel::zpUserInfo, "zpUserInfo");
}

}  // namespace velmora
