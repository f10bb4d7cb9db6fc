/*
 * Declares the models and controllers of the job form's pickers. Each controller names the model
 * that serves its screens and the events on which it opens them, with the present choice and the
 * function that takes the answer.
 */
#include "zp/ZPStartConfig.h"
#include "zp/jobs/pickers/OptionPickers.h"
#include "zp/jobs/pickers/ZPDispLocalListView.h"
#include "zp/jobs/pickers/ZPJobOptionsModel.h"

namespace velmora {

void ZPStartConfig::declareJobPickers() {
  bean<ZPJobOptionsModel>("zpJobOptionsModel");
  // One controller is enough for both option pickers, since they read their lists through the same
  // request.
  bean<ScreenController>("zpJobPublishListViewController")
      .with(&ScreenController::model, "zpJobOptionsModel")
      .on(ZPJobEvent::SHOW_PUBLISH_LIST_VIEW,
          &ScreenController::open<ZPJobPublishListView, ZPPublishItemSelectedVO, OnJobOptions>)
      .on(ZPJobEvent::GET_PUBLISH_MULTIPLE_LIST_DATA,
          &ScreenController::open<ZPJobPublishMultipleListView, ZPPublishItemSelectedVO, OnJobOptions>);

  // The districts come from the bean "zpResumeFilterDatas", which the model asks for the parts of
  // a place.
  bean<ZPDispLocalListViewModel>("zpDispLocalListViewModel")
      .with(&ZPDispLocalListViewModel::filterDatas, "zpResumeFilterDatas");
  bean<ScreenController>("zpDispLocalListViewController")
      .with(&ScreenController::model, "zpDispLocalListViewModel")
      .on(ZPJobEvent::SHOW_DISP_LOCAL_LIST_VIEW,
          &ScreenController::open<ZPDispLocalListView, ZPWorkAreaVo, OnWorkArea>);
}

}  // namespace velmora
