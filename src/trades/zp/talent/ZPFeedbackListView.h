#pragma once

#include "zp/talent/TalentRows.h"
#include "zp/talent/TalentScreen.h"

namespace velmora {

// Shows who has been invited: it counts them one by one, and then offers to talk to each.
class ZPFeedbackListView : public TalentScreen {
 public:
  enum Occasion { INVITATIONS, PUBLISH, BATCH_PUBLISH };

  // Without any given it counts nothing, and fetches all who are recommended.
  ZPFeedbackListView(Occasion occasion, const std::optional<Talents>& given);

 protected:
  void creationComplete() override;

 private:
  void buildBanner();
  void offerSearch();
  void load();
  void showProgress();
  void tick();
  void completeHandler();

  const bool isPublish_;
  const std::shared_ptr<InvitationCount> count_ = std::make_shared<InvitationCount>();
  std::shared_ptr<HGroup> running_;
  std::shared_ptr<BitmapImage> feedbackline, feedbacktelcomplete;
  std::shared_ptr<Label> invalitelabel;
  Timer ticker_;
};

}  // namespace velmora
