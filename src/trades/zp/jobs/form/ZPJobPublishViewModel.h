#pragma once

#include "zp/jobs/form/JobFormEvents.h"
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"

namespace velmora {

// Serves the job forms. What follows from a job that the server has taken is done here, whether its form is still open
// or not.
class ZPJobPublishViewModel : public AbstractLogicModel {
 public:
  ZPJobPublishViewModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPLastInfoManager> zpLastInfoManager;
  std::shared_ptr<PublishManager> publishManager;

 private:
  void matchJobType(const JobTypeQuery& query, const Answer<JobOptions>& answer);
  void publish(const NewJob& made, const Reply<QString>& reply);
  void takeOver(const NewJob& made);
  void modify(const Edited<ZPPublishJobVO>& job, const std::optional<ZPPublishJobVO>& stored,
              const Reply<Nothing>& reply);
  Call send(const QString& command, const Parameters& job);

  HireCalls hire_;
};

}  // namespace velmora
