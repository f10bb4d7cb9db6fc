#pragma once

#include "screens/PagedList.h"
#include "screens/RequestMixin.h"
#include "zp/jobs/list/SelectMenuButtonGroup.h"
#include "zp/search/ResumeSearch.h"
#include "zp/search/ZPResumeSearchResultItemRenderer.h"

namespace velmora {

// The results of a search, below four filters. Tells its owner when a filter changes; the owner then calls search().
class ZPResumeSearchResultView : public Panel {
 public:
  ZPResumeSearchResultView();

  std::function<void()> onCity;
  std::function<void(ResumeOption ZPSearchDataVo::*field, const ResumeOption& option)> onOption;

  void search(const ZPSearchDataVo& search);
  void closeFilters() { filterList->close(); }
  // Call it when the résumé was deleted.
  void remove(const ZPResumeVo& resume) { list->remove(Row::idOf(resume)); }

 private:
  using Row = ZPResumeSearchResultItemRenderer;

  void addFilters();
  void addList();
  void addDownloader();
  void follow(const ZPResumeVo& resume);

  // The former member currentFilterType is now SelectMenuButtonGroup::currentMenu. It is noted here so that a search
  // for the old name finds it.
  std::shared_ptr<SelectMenuButtonGroup> filterList;
  std::shared_ptr<PagedList<Row, ZPSearchDataVo>> list;
};

}  // namespace velmora
