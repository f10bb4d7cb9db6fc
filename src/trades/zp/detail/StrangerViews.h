#pragma once

#include "zp/detail/ZPResumeInfoView.h"
#include "zp/jobs/permission/PublishGate.h"

namespace velmora {

// A résumé that the search has found. Its writer can be invited to apply.
class FoundResumeView : public ZPResumeInfoView {
 public:
  explicit FoundResumeView(const ZPResumePtr& resume);

 private:
  void invite();
  void showReceipt(const InvitationReceipt& receipt);
  void offerToPublish(const QString& text);
  void chat() override;

  const std::shared_ptr<PublishGate> gate_ = body->add<PublishGate>();
};

// The résumé of a job seeker whom the site recommends.
class TalentResumeView : public ZPResumeInfoView {
 public:
  explicit TalentResumeView(const ZPTalentPtr& talent);

 private:
  void invite();

  const ZPTalentPtr dataTalent;
};

}  // namespace velmora
