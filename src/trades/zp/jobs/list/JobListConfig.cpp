/*
 * Connects the job list with the rest of the app. The model gets the user models and the bean
 * "zpLastInfoManager", and the controller opens the list or the page of a single job when the
 * matching event arrives.
 */
#include "screens/ScreenOpener.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/list/ZPJobInfoView.h"
#include "zp/jobs/list/ZPJobListModel.h"
#include "zp/jobs/list/ZPJobListView.h"

namespace velmora {

void ZPStartConfig::declareJobList() {
  bean<ZPJobListModel>("zpJobListModel")
      .with(&ZPJobListModel::userInfo, "userInfo")
      .with(&ZPJobListModel::zpUserInfo, "zpUserInfo")
      .with(&ZPJobListModel::zpLastInfoManager, "zpLastInfoManager");
  // Finds its model by name, so the name has to match the bean above. The address that
  // LOOK_JOB_PAGE carries goes to the constructor of ZPJobInfoView.
  bean<ScreenOpener>("zpJobListViewController")
      .with(&ScreenController::model, "zpJobListModel")
      .on(ZPEvent::SHOW_JOB_LIST_VIEW, &ScreenOpener::openAnew<ZPJobListView>)
      .on(ZPJobEvent::LOOK_JOB_PAGE, &ScreenController::open<ZPJobInfoView, QString>);
}

}  // namespace velmora
