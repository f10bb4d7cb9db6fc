#pragma once

#include "screens/Asking.h"
#include "screens/PagedList.h"
#include "screens/pickers/ChoiceList.h"
#include "ui/component/ClosesOnBack.h"
#include "zp/search/FilterButton.h"
#include "zp/search/ResumeSearch.h"
#include "zp/search/ZPResumeSearchResultItemRenderer.h"

namespace velmora {

// The hits of a search, below its four filters. It shows the search that it is given and changes none itself.
class ZPResumeSearchResultView : public Panel {
 public:
  ZPResumeSearchResultView();

  std::function<void()> onCity;
  std::function<void(ResumeOption ZPSearchDataVo::*field, const ResumeOption& option)> onOption;
  std::function<void()> onDownloaded;

  void search(const ZPSearchDataVo& search);
  void closeFilters();
  // What happens on a résumé's own screen shows in its row.
  void redrawOpened();
  void remove(const ZPResumeVo& resume) { list->remove(Row::idOf(resume)); }

 private:
  struct Filter;
  using Row = ZPResumeSearchResultItemRenderer;

  void addFilters();
  void addList();
  void addFilterList();
  void addDownloader();
  void toggle(const Filter& filter);
  void showFilterList(const Filter& filter, const ResumeOptions& options);

  std::shared_ptr<FilterButton> cityFilterButton;
  std::map<SearchFilter, std::shared_ptr<FilterButton>> buttons_;
  std::optional<SearchFilter> currentFilterType;  // the one that is open
  std::shared_ptr<Group> veil_;                   // with the options, over the hits
  std::shared_ptr<ChoiceList> filterList;
  std::shared_ptr<PagedList<Row, ZPSearchDataVo>> list;
  ZPResumePtr opened_;
  const ClosesOnBack back_{*this, [this] {
                             const bool wasOpen = currentFilterType.has_value();
                             closeFilters();
                             return wasOpen;
                           }};

  static const Filter FILTERS[3];
};

}  // namespace velmora
