#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/detail/ResumeDetail.h"

namespace velmora {

// What can be done with one résumé: get its phone number, invite its writer, delete it.
class ZPResumeInfoModel : public AbstractLogicModel {
 public:
  ZPResumeInfoModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<AbstractLogicModel> zpTalentSelectionModel;

 protected:
  void req(const HandleTokenPtr& token) override { token->req(zpTalentSelectionModel); }

 private:
  void getPhone(const ZPResumePtr& resume, const Reply<Nothing>& reply);
  void downloadConfirm(const ZPResumePtr& resume, const Reply<DownloadVerdict>& reply);
  void downloadResume(const DownloadOrder& order, const Reply<DownloadReceipt>& reply);
  void deleteResume(const ZPResumePtr& resume, const Reply<Nothing>& reply);
  void inviteToApply(const ZPResumePtr& resume, const Reply<InvitationReceipt>& reply);
  void publishFirstJob();
  void call(const QString& number);
  void reportVerdict(const DownloadVerdict& verdict) const;
  void reportDownload(const QString& key, int downType) const;

  HireCalls hire_;
};

}  // namespace velmora
