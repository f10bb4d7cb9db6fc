/*
 * Registers the desk's view, model and controllers by name and ties events to their methods.
 */
#include "ui/core/ViewClass.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/desk/ZPDeskModel.h"
#include "zp/desk/ZPManagerView.h"
#include "zp/desk/ZPReceiveResumeView.h"

namespace velmora {

void ZPStartConfig::declareDesk() {
  ViewClass::registerName("ZPManagerView", ViewClass::of<ZPManagerView>());
  // The guide counts as shown only when SHOW_BATCH_PUBLISH_VIEW arrives, not when showGuide()
  // runs, so it can come up again until then.
  bean<ZPDeskModel>("zpDeskModel")
      .with(&ZPDeskModel::zpUserInfo, "zpUserInfo")
      .with(&ZPDeskModel::zpOptimizeModel, "zpOptimizeModel")
      .on(ZPDeskEvent::SHOW_DESK_VIEW_GUIDE, &ZPDeskModel::showGuide)
      .on(ZPBatchEvent::SHOW_BATCH_PUBLISH_VIEW, &ZPDeskModel::markGuideShown);
  bean<ScreenController>(ZPManagerView::CONTROLLER).with(&ScreenController::model, "zpDeskModel");
  bean<ScreenController>("zpReceiveResumeController")
      .on(ZPEvent::SHOW_RECEIVE_RESUME_VIEW, &ScreenController::open<ZPReceiveResumeView, QString>);
}

}  // namespace velmora
