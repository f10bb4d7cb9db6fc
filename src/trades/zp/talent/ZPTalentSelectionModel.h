#pragma once

#include "model/AbstractHandleModel.h"
#include "services/recruiter/HireCalls.h"
#include "zp/stream/ZPFeedbackModel.h"
#include "zp/talent/Talents.h"

namespace velmora {

// Fetches the job seekers whom the site recommends, invites them, and opens chats with them.
class ZPTalentSelectionModel : public AbstractHandleModel {
 public:
  ZPTalentSelectionModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPFeedbackModel> zpFeedbackModel;

 private:
  using Places = ZPTalentSelectionListEvent::Places;

  void screeningTalentselectionData(const Parameters& jobs, const Reply<Talents>& reply, qint64 deadlineMs = 0);
  void pushTalentselectionData(const Invitees& invitees, const Reply<Places>& reply);
  void mark(const Invitees& invitees, const Places& places);

  HireCalls hire_;
};

}  // namespace velmora
