#pragma once

#include "screens/Screen.h"
#include "zp/search/ZPResumeSearchResultView.h"
#include "zp/search/ZPResumeSearchStartView.h"

namespace velmora {

class NewSearchTextInput;

// The screen where the recruiter searches for résumés. It shows the results of the last search or, if there was none,
// popular positions. The recruiter's download points are at the bottom.
class ZPResumeSearchView : public Screen {
 public:
  ZPResumeSearchView();

  // Returns to the main screen, and closes the screens between. Stops at a form with unsaved changes.
  void leave() override;

 private:
  void layoutContents(double width, double height) override;
  void addSearchBar();
  void addPages();
  void addQuotaBar();
  void arrangeQuotas();
  void restore(const LastResumeSearch& last);
  void setCity(const DispLocal& city);
  void search(const QString& keyword);
  void searchWhatIsTyped();
  void reGetResumeRemainHandler();
  void showRemains(const ZPResumeRemainsVo& remains);

  ZPSearchDataVo searchVO;
  std::shared_ptr<FilterButton> cityLabel;
  std::shared_ptr<NewSearchTextInput> searchInput;
  std::shared_ptr<ZPResumeSearchStartView> startView;
  std::shared_ptr<ZPResumeSearchResultView> resultView;
  std::shared_ptr<Group> quotaBar_;
  std::shared_ptr<Label> freeResume, resumeCount;
  bool isNarrow_ = false;
};

}  // namespace velmora
