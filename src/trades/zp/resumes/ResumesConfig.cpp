/*
 * Declares the résumé inbox's beans and joins them by bean name. SET_READ goes straight to the
 * model's setRead(), while the two ZPEvents reach a controller that opens a screen and has the
 * same model.
 */
#include "screens/ScreenOpener.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/resumes/InboxPages.h"
#include "zp/resumes/ZPJobseekerView.h"
#include "zp/resumes/ZPResumeListViewByJobId.h"

namespace velmora {

void ZPStartConfig::declareResumes() {
  bean<ZPResumeFilterDatas>("zpResumeFilterDatas").with(&ZPResumeFilterDatas::userInfo, "userInfo");
  bean<ZPResumeModel>("zpResumeModel")
      .with(&ZPResumeModel::userInfo, "userInfo")
      .with(&ZPResumeModel::zpFeedbackModel, "zpFeedbackModel")
      .on(ZPResumeListEvent::SET_READ, &ZPResumeModel::setRead);
  bean<ScreenOpener>("zpJobseekerController")
      .with(&ScreenController::model, "zpResumeModel")
      .on(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT, &ScreenOpener::openAnew<ZPJobseekerView>)
      .on(ZPEvent::SHOW_RESUME_LIST_VIEW, &ScreenController::open<ZPResumeListViewByJobId, QString, QString>);
  // The talk page's controller gets recentMessageListModel, not zpResumeModel as the inbox
  // controller does.
  bean<ScreenController>(ZPResumeTalkView::CONTROLLER).with(&ScreenController::model, "recentMessageListModel");
}

}  // namespace velmora
