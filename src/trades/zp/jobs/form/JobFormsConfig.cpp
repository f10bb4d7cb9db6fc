/*
 * Wires the job forms together. The draft store, the publish manager and the model are declared as
 * named beans, and the model receives the other two by name. The new-job form and the edit form
 * have separate controllers but share the one model, while the success screen has none. Each
 * controller opens its screen when its event is broadcast.
 */
#include "screens/ScreenOpener.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/jobs/form/ZPJobPublishEditView.h"
#include "zp/jobs/form/ZPJobPublishSucessView.h"
#include "zp/jobs/form/ZPJobPublishView.h"
#include "zp/jobs/form/ZPJobPublishViewModel.h"

namespace velmora {

void ZPStartConfig::declareJobForms() {
  bean<PublishManager>("zpPublishManager");
  // ZPJobPublishView also fetches this bean by its name, so a new name has to be changed there
  // too.
  bean<ZPLastInfoManager>("zpLastInfoManager")
      .with(&ZPLastInfoManager::userInfo, "userInfo")
      .with(&ZPLastInfoManager::zpUserInfo, "zpUserInfo");
  bean<ZPJobPublishViewModel>("zpJobPublishViewModel")
      .with(&ZPJobPublishViewModel::userInfo, "userInfo")
      .with(&ZPJobPublishViewModel::zpUserInfo, "zpUserInfo")
      .with(&ZPJobPublishViewModel::zpLastInfoManager, "zpLastInfoManager")
      .with(&ZPJobPublishViewModel::publishManager, "zpPublishManager");
  // openOnce(): if a half-written form is still open below other screens, it comes to the front. A second form would
  // overwrite the draft of the first.
  bean<ScreenOpener>("zpJobPublishViewController")
      .with(&ScreenController::model, "zpJobPublishViewModel")
      .on(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT, &ScreenOpener::openOnce<ZPJobPublishView, int>);
  // The type after the view is what the event carries and what the view's constructor takes: here
  // the whole published job, for the other two screens an int.
  bean<ScreenController>("zpJobPublishEditViewController")
      .with(&ScreenController::model, "zpJobPublishViewModel")
      .on(ZPJobEvent::SHOW_PUBLISH_EDIT_VIEW_EVENT, &ScreenController::open<ZPJobPublishEditView, ZPPublishJobVO>);
  bean<ScreenController>("zpJobPublishSucessController")
      .on(ZPJobEvent::SHOW_JOBPUBLISH_SUCESS_VIEW, &ScreenController::open<ZPJobPublishSucessView, int>);
}

}  // namespace velmora
