#pragma once

#include "screens/Placeholder.h"
#include "zp/parts/SubmitBar.h"
#include "zp/parts/TapArea.h"
#include "zp/talent/TalentScreen.h"

namespace velmora {

// The job seekers whom the site recommends. The recruiter ticks those who are not invited yet, and invites them at
// once.
class ZPTalentSelectionListView : public TalentScreen {
 public:
  // Without any given it fetches those near the company.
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

  const bool ismessage_;  // it fetches its own rows
  bool isLoaded_;
  std::shared_ptr<BitmapImage> phone_, doneMark_;
  std::shared_ptr<SubmitBar> lowerBar_;
  std::shared_ptr<TickArea> selectAll_;
  std::shared_ptr<Placeholder> placeholder_;
  Timer ringing_;
  size_t ringStep_ = 0;
};

}  // namespace velmora
