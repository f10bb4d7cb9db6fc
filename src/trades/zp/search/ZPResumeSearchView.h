#pragma once

#include "screens/Screen.h"
#include "zp/search/ZPResumeSearchResultView.h"
#include "zp/search/ZPResumeSearchStartView.h"

namespace velmora {

class NewSearchTextInput;

// The search for résumés: its field on top, the recruiter's points at the bottom, and between them the hot positions
// or, once there has been a search, its hits. It opens with the last search.
class ZPResumeSearchView : public Screen {
 public:
  ZPResumeSearchView();

  // To the main screen, whoever has opened the search.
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
