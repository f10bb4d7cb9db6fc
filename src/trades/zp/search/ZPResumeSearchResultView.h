#pragma once

#include "screens/PagedList.h"
#include "screens/RequestMixin.h"
#include "zp/jobs/list/SelectMenuButtonGroup.h"
#include "zp/search/ResumeSearch.h"
#include "zp/search/ZPResumeSearchResultItemRenderer.h"

namespace velmora {

// The hits of a search, below its four filters. It shows the search that it is given and changes none itself.
class ZPResumeSearchResultView : public Panel {
 public:
  ZPResumeSearchResultView();

  std::function<void()> onCity;
  std::function<void(ResumeOption ZPSearchDataVo::*field, const ResumeOption& option)> onOption;

  void search(const ZPSearchDataVo& search);
  void closeFilters() { filterList->close(); }
  // What happens on a résumé's own screen shows in its row.
  void remove(const ZPResumeVo& resume) { list->remove(Row::idOf(resume)); }

 private:
  using Row = ZPResumeSearchResultItemRenderer;

  void addFilters();
  void addList();
  void addDownloader();
  void follow(const ZPResumeVo& resume);

  std::shared_ptr<SelectMenuButtonGroup> filterList;  // its open menu is the currentFilterType
  std::shared_ptr<PagedList<Row, ZPSearchDataVo>> list;
};

}  // namespace velmora
