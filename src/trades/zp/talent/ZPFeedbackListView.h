#pragma once

#include "zp/talent/TalentRows.h"
#include "zp/talent/TalentScreen.h"

namespace velmora {

// Shows which job seekers were invited. An animation marks them one after the other. After that, the recruiter can chat
// with them.
class ZPFeedbackListView : public TalentScreen {
 public:
  enum Occasion { INVITATIONS, PUBLISH, BATCH_PUBLISH };

  // `given` contains the job seekers who were just invited: an animation marks them one after the other. If `given` is
  // nullopt, the screen loads all recommended job seekers, and marks the invited ones at once.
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
