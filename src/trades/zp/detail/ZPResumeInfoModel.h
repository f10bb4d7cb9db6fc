#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/changes/Changes.h"
#include "services/recruiter/HireCalls.h"
#include "zp/detail/ResumeDetail.h"
#include "zp/packages/ResumePackageShop.h"

namespace velmora {

// Gets the phone number of a résumé, invites its writer to apply, and deletes the résumé.
class ZPResumeInfoModel : public AbstractLogicModel {
 public:
  ZPResumeInfoModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  // This model does not use these two. As members, they are created together with it, and their constructors define two
  // changes that the résumé screens send to the server: to invite recommended job seekers, and to buy packages.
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
