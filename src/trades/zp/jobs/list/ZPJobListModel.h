/*
 * Declares a model that keeps no jobs: pages pass through it as answers to requests. Its handlers
 * are private because callers reach them through the requests bound in the constructor. The public
 * pointers have to be set before a request that uses them arrives, since they are dereferenced
 * without a test.
 */
#pragma once

#include "services/changes/Changes.h"
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"
#include "zp/jobs/list/JobList.h"

namespace velmora {

// Fetches the recruiter's jobs, and makes the changes that were chosen in a job's menu.
class ZPJobListModel : public AbstractLogicModel {
 public:
  // Binds the handlers and sends nothing to the server.
  ZPJobListModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPLastInfoManager> zpLastInfoManager;

 private:
  Call command(const char* name, const Parameters& parameters, Cookie cookie = Cookie::RAW);
  void getJobs(const PageQuery<JobFilter>& page, const Reply<Page<ZPJobDataVo>>& reply);
  std::optional<Page<ZPJobDataVo>> jobsOf(const Json& rows) const;
  void getStates(const Reply<ResumeOptions>& reply);
  ChangeDefinition<JobRef, Nothing>& define(const Change<JobRef>& change, const QString& done,
                                            std::function<Call(const QString& id)> call);
  ChangeDefinition<JobRef, Nothing>& defineState(const Change<JobRef>& change, const QString& done,
                                                 std::function<Call(const QString& id)> call);
  void showResumes(const JobPointer& job);
  void share(const JobPointer& job);

  HireCalls hire_;
};

}  // namespace velmora
