/*
 * Declares the model that handles the requests for ready-made jobs, hands it the beans it works
 * with, and sets up the controller that opens the job list for a kind of shop.
 */
#include "zp/ZPStartConfig.h"
#include "zp/batch/ZPBatchJobPublishModel.h"
#include "zp/batch/ZPRecruitJobsView.h"

namespace velmora {

void ZPStartConfig::declareBatch() {
  bean<ZPBatchJobPublishModel>(ZPBatchEvent::MODEL)
      .with(&ZPBatchJobPublishModel::userInfo, "userInfo")
      .with(&ZPBatchJobPublishModel::zpUserInfo, "zpUserInfo")
      .with(&ZPBatchJobPublishModel::zpJobOptionsModel, "zpJobOptionsModel");
  bean<ScreenController>("zpRecruitJobsController")
      .with(&ScreenController::model, ZPBatchEvent::MODEL)
      .on(ZPEvent::BATCH_PUBLISH_VIEW_EVENT, &ScreenController::open<ZPRecruitJobsView, int>);
}

}  // namespace velmora
