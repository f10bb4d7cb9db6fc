#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/batch/Batch.h"

namespace velmora {

// Saves a small shop, and publishes ready-made jobs.
class ZPBatchJobPublishModel : public AbstractLogicModel {
 public:
  ZPBatchJobPublishModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

 private:
  void saveShop(const ShopRecord& shop, const Reply<Nothing>& reply);
  void getJobs(int shopType, const Reply<ProposedJobs>& reply);
  void getSalaries(const Reply<JobOptions>& reply);
  void publish(const QList<QuickJobVo>& jobs, bool isBatch, int deadlineMs, const Reply<QStringList>& reply);

  HireCalls hire_;
  JobOptions salData_;  // the same for every recruiter
};

}  // namespace velmora
