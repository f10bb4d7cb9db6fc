#include "events/ChatListEvent.h"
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
      .on(ZPEvent::SHOW_RESUME_LIST_VIEW, &ScreenController::open<ZPResumeListViewByJobId, QString, QString>)
      .on(ZPResumeListEvent::NEW_APPLICATION)
      .on(ZPResumeListEvent::READ_CHANGED)
      .on(ZPResumeListEvent::GET_DEL_RESUME)
      .on(ZPResumeEvent::RESUME_DOWNLOAD_COMPLETE_EVENT);
  bean<ScreenController>(ZPResumeTalkView::CONTROLLER)
      .with(&ScreenController::model, "recentMessageListModel")
      .on(ChatListEvent::RECEIVE_ZP_NEW_MESSAGE);
}

}  // namespace velmora
