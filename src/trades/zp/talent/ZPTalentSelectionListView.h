#pragma once

#include "screens/Placeholder.h"
#include "zp/parts/SubmitBar.h"
#include "zp/parts/TapArea.h"
#include "zp/talent/TalentScreen.h"

namespace velmora {

// The job seekers whom the site recommends. All who are not invited yet are ticked at first. The recruiter can untick
// some, and invites the others with one tap.
class ZPTalentSelectionListView : public TalentScreen {
 public:
  // If `given` is nullopt, the screen fetches the job seekers near the company.
  explicit ZPTalentSelectionListView(const std::optional<Talents>& given);

 private:
  void buildBanner();
  void buildLowerBar();
  void showGuide();
  void ringPhone();

  void load();
  void forget(const ZPResumeVo& deleted);
  void arrange();
  void showGroups();
  Talents invitable() const;
  void toggle(const ZPTalentPtr& talent);
  void toggleAll();
  void sendInvitations();
  void tappedWithoutResume(const ZPTalentPtr& talent) override;

  const bool ismessage_;  // true if the screen fetches the job seekers itself, false if its opener has given them
  bool isLoaded_;
  std::shared_ptr<BitmapImage> phone_, doneMark_;
  std::shared_ptr<SubmitBar> lowerBar_;
  std::shared_ptr<TickArea> selectAll_;
  std::shared_ptr<Placeholder> placeholder_;
  Timer ringing_;
  size_t ringStep_ = 0;
};

}  // namespace velmora
