#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/resume/ResumeItems.h"

namespace velmora {

// The "resume" service: the searches for résumés that a recruiter has saved. No screen uses it yet.
class IResume : public Service {
 public:
  Operation<ResumeGetConditionReq, ResumeGetConditionResp> getCondition{this, "get_condition", "CResumeGetConditionReq",
                                                                        "CResumeGetConditionResp"};
  Operation<ResumeDelConditionReq> delCondition{this, "del_condition", "CResumeDelConditionReq"};

 protected:
  using Service::Service;
};

class ResumeManage : public IResume {
 public:
  static constexpr char CMD[] = "resume";

  ResumeManage();
};

}  // namespace velmora
