#include "zp/stream/ZPMipushReceiveModel.h"

#include "events/MainScreenEvents.h"
#include "zp/ZPEvents.h"
#include "zp/talent/Talents.h"

namespace velmora {

void ZPMipushReceiveModel::mipushReceiveHandle(const QString& origin, const QString& pushType) {
  static const std::map<QString, Event<>> SCREENS{{"zp_apply", ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT},
                                                  {"zp_jl", ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT},
                                                  {"zp_job", ZPEvent::SHOW_JOB_LIST_VIEW}};
  static const std::map<QString, QString> TABS{{"zp_mgr", "zpManagerView"},
                                               {"zp", "message"},
                                               {"zp_zs", "message"},
                                               {"zp_tel", "message"},
                                               {"zp_freeresume", "message"}};
  const bool isRecruiter =
      userInfo->industryId == BaseIdentityChooseType::ZP && zpUserInfo->userType != ZPUserType::NotZPUser;
  if (!isRecruiter || origin != "mipush") return;
  if (SCREENS.contains(pushType)) broadcast(SCREENS.at(pushType));
  if (TABS.contains(pushType)) broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, TABS.at(pushType));
  if (pushType == "zp_rencai") broadcast(ZPEvent::SHOW_TALENTSELECTION_LIST_VIEW);
  if (pushType == "zp_post") broadcast(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT, 0);
}

}  // namespace velmora
