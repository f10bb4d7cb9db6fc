#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/changes/Changes.h"
#include "services/recruiter/HireCalls.h"
#include "zp/detail/ResumeDetail.h"
#include "zp/packages/ResumePackageShop.h"

namespace velmora {

// What can be done with one résumé: get its phone number, invite its writer, delete it.
class ZPResumeInfoModel : public AbstractLogicModel {
 public:
  ZPResumeInfoModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  // They make the other changes that its screens ask for.
  std::shared_ptr<AbstractLogicModel> zpTalentSelectionModel;
  std::shared_ptr<ResumePackageShop> zpResumePackageShop;

 private:
  void defineChanges();
  void getPhone(const ZPResumePtr& resume, const Reply<Nothing>& reply);
  void takePhone(const ZPResumePtr& resume, const QString& phone);
  void downloadConfirm(const ZPResumePtr& resume, const Reply<DownloadVerdict>& reply);
  void readVerdict(const ZPResumePtr& resume, const Reply<DownloadVerdict>& reply);
  void checkPrice(const DownloadOrder& order, const Reply<Nothing>& ready);
  void downloadResume(const DownloadOrder& order, const Reply<DownloadReceipt>& reply);
  void deleteResume(const ZPResumePtr& resume, const Reply<Nothing>& reply);
  void inviteToApply(const InvitationToApply& invitation, const Reply<InvitationReceipt>& reply);
  void publishFirstJob();
  void call(const QString& number);
  void reportVerdict(const DownloadVerdict& verdict) const;
  void reportDownload(const QString& key, int downType) const;

  HireCalls hire_;
};

}  // namespace velmora
