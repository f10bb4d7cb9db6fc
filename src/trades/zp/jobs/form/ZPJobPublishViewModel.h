#pragma once

#include "zp/jobs/form/JobFormEvents.h"
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"

namespace velmora {

// Handles the requests of the job forms. When a job is published, it also does what follows, such as deleting the
// draft, because the form may be closed by then.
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
