/*
 * Connects the optimisation of jobs: one state object, the model that changes it, and the
 * controllers that open a screen when an event arrives. The model is given the state under
 * ZPOptimizeInfo::BEAN, the same name under which the screens look it up.
 */
#include "events/MainScreenEvents.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/optimize/RunScreens.h"
#include "zp/optimize/ZPCustomizationView.h"
#include "zp/optimize/ZPOptimizeModel.h"

namespace velmora {

void ZPStartConfig::declareOptimization() {
  bean<ZPOptimizeInfo>(ZPOptimizeInfo::BEAN);
  bean<ZPOptimizeModel>("zpOptimizeModel")
      .with(&ZPOptimizeModel::zpUserInfo, "zpUserInfo")
      .with(&ZPOptimizeModel::zpOptimizeInfo, ZPOptimizeInfo::BEAN)
      .on(ZPDeskEvent::FIRST_GET_WAITOPTIMIZE_EVENT, &ZPOptimizeModel::fristGetWaitOptimizeHandler)
      .on(IMEvent::SHOW_ZP_MANAGER_TAB, &ZPOptimizeModel::showZpManagerTabHandler);
  // Has the model attached because ZPCustomizationView asks for requests that ZPOptimizeModel
  // serves. The progress screen below asks for none.
  bean<ScreenController>("zpCustomizationController")
      .with(&ScreenController::model, "zpOptimizeModel")
      .on(ZPEvent::SHOW_MANUALOPTIMIZE_VIEW_EVENT, &ScreenController::open<ZPCustomizationView>);
  bean<ScreenController>("zpInOptimizeController")
      .on(ZPEvent::SHOW_INOPTIMIZE_VIEW_EVENT, &ScreenController::open<ZPInOptimizeView, ZPStepType>);
}

}  // namespace velmora
