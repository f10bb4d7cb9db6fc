/*
 * Declares the model that checks the publish permission, and its controller under the id that
 * PublishGate gives itself, so that the gate's requests reach this model.
 */
#include "zp/ZPStartConfig.h"
#include "zp/jobs/permission/ZPJobPublishJurisdictionMode.h"

namespace velmora {

void ZPStartConfig::declarePublishPermission() {
  bean<ZPJobPublishJurisdictionMode>("zpJobPublishJurisdictionMode")
      .with(&ZPJobPublishJurisdictionMode::userInfo, "userInfo")
      .with(&ZPJobPublishJurisdictionMode::zpUserInfo, "zpUserInfo");
  bean<ScreenController>(PublishGate::CONTROLLER).with(&ScreenController::model, "zpJobPublishJurisdictionMode");
}

}  // namespace velmora
