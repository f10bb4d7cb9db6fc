#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/batch/Batch.h"
#include "zp/jobs/pickers/ZPJobOptionsModel.h"

namespace velmora {

// Sends the details of a recruiter's shop to the server, which stores them as the recruiter's company. Also publishes
// ready-made jobs.
class ZPBatchJobPublishModel : public AbstractLogicModel {
 public:
  ZPBatchJobPublishModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPJobOptionsModel> zpJobOptionsModel;

 private:
  void defineChanges();
  void saveShop(const ShopRecord& shop, const Reply<Nothing>& reply);
  void getJobs(int shopType, const Reply<ProposedJobs>& reply);
  void publish(const ReadyJobs& ready, const Reply<QStringList>& reply);

  HireCalls hire_;
};

}  // namespace velmora
