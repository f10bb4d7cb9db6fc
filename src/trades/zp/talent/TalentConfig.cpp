#include "screens/ScreenController.h"
#include "zp/ZPStartConfig.h"
#include "zp/talent/ZPTalentSelectionModel.h"

namespace velmora {

void ZPStartConfig::declareTalent() {
  using namespace ZPTalentSelectionListEvent;
  bean<ZPTalentSelectionModel>(MODEL)
      .with(&ZPTalentSelectionModel::userInfo, "userInfo")
      .with(&ZPTalentSelectionModel::jobSeekerChats, "jobSeekerChats");
  bean<ScreenController>(CONTROLLER).with(&ScreenController::model, MODEL);
}

}  // namespace velmora
