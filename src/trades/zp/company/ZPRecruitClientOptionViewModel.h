#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/company/Company.h"

namespace velmora {

// Loads and saves the company's profile, and fetches the options for its values.
class ZPRecruitClientOptionViewModel : public AbstractLogicModel {
 public:
  ZPRecruitClientOptionViewModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

 private:
  Call profile();
  void save(const Edited<CompanyDraft>& company, const std::optional<ZPCompanyInfo>& now, const Reply<Nothing>& reply);
  void getList(const QString& command, const Reply<JobOptions>& reply);

  HireCalls hire_;
  QHash<QString, JobOptions> lists_;  // options already fetched, by the command that returns them
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { lists_.clear(); });
};

}  // namespace velmora
