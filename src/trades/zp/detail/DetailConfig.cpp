/*
 * Wires up the résumé detail: one model whose fields are filled with other beans by name, and one
 * controller that opens a different screen for each of three events. Two of the events carry a
 * résumé, while the third carries a recommended talent, which its screen converts itself.
 */
#include "zp/ZPStartConfig.h"
#include "zp/detail/StrangerViews.h"
#include "zp/detail/ZPResumeInfoModel.h"
#include "zp/talent/Talents.h"

namespace velmora {

void ZPStartConfig::declareDetail() {
  using namespace ZPResumeEvent;
  bean<ZPResumeInfoModel>("zpResumeInfoModel")
      .with(&ZPResumeInfoModel::userInfo, "userInfo")
      .with(&ZPResumeInfoModel::zpUserInfo, "zpUserInfo")
      .with(&ZPResumeInfoModel::zpTalentSelectionModel, ZPTalentSelectionListEvent::MODEL)
      .with(&ZPResumeInfoModel::zpResumePackageShop, "zpResumePackageShop");
  bean<ScreenController>(INFO_CONTROLLER)
      .with(&ScreenController::model, "zpResumeInfoModel")
      .on(SHOW_RESUME_INFO_EVENT, &ScreenController::open<ZPResumeInfoView, ZPResumePtr>)
      .on(SHOW_RESUME_INFO_EVENT_SEARCH, &ScreenController::open<FoundResumeView, ZPResumePtr>)
      .on(SHOW_RESUME_INFO_EVENT_TALENT, &ScreenController::open<TalentResumeView, ZPTalentPtr>);
}

}  // namespace velmora
