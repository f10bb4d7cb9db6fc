#pragma once

#include "zp/jobs/lastinfo/ZPLastInfoManager.h"
#include "zp/jobs/list/JobList.h"

namespace velmora {

// Fetches the recruiter's jobs, and has the server do to one what he has chosen in its menu.
class ZPJobListModel : public AbstractLogicModel {
 public:
  ZPJobListModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPLastInfoManager> zpLastInfoManager;

 private:
  Call command(const char* name, const Parameters& parameters, Cookie cookie = Cookie::RAW);
  void getJobs(const PageQuery<JobFilter>& page, const Reply<Page<ZPJobDataVo>>& reply);
  std::optional<Page<ZPJobDataVo>> jobsOf(const Json& rows) const;
  void getTabs(const Reply<JobFilterTabs>& reply);
  void change(const char* name, const Parameters& parameters, const Reply<Nothing>& reply);
  void showResumes(const JobPointer& job);
  void share(const JobPointer& job);

  HireCalls hire_;
};

}  // namespace velmora
