#pragma once

#include "model/VipInfo.h"
#include "zp/resumes/Resumes.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

// The criteria of a résumé search.
struct ZPSearchDataVo {
  DispLocal cityData{1, "北京"};
  QString keyword;
  ResumeOption local, age, exper;

  // Changes the city, and removes the district, which belongs to the former city.
  void moveTo(const DispLocal& city) {
    cityData = city;
    local = {};
  }
};

struct LastResumeSearch {
  ZPSearchDataVo data;
  bool searched = false;  // whether the recruiter has searched, not only chosen a city
};

// The points and the money that the recruiter has left for résumé downloads.
struct ZPResumeRemainsVo {
  int freeresume = 0, resumeremain = 0;  // points received free of charge, and points bought
  Money balanceremain;
};

enum class SearchFilter { LOCAL, AGE, EXPER };

namespace ZPResumeEvent {
// Search for résumés. RESUME_SEARCH_EVENT fetches the first page and remembers the search, SEARCH_MORE_RESUME_EVENT
// fetches the other pages. RESUME_GET_LAST_SEARCH_EVENT returns the search that was remembered last.
inline constexpr PageRequest<ZPResumeVo, ZPSearchDataVo> RESUME_SEARCH_EVENT{"resume_search_event"};
inline constexpr PageRequest<ZPResumeVo, ZPSearchDataVo> SEARCH_MORE_RESUME_EVENT{"search_more_resume_event"};
inline constexpr ReadRequest<Nothing, LastResumeSearch> RESUME_GET_LAST_SEARCH_EVENT{"resume_get_last_search_event"};
// Answers with the options of a filter. The districts are those of the city that was chosen last.
inline constexpr Request<SearchFilter, ResumeOptions> FILTER_CHANGE_EVENT{"filter_change_event"};
inline constexpr ReadRequest<Nothing, QStringList> GET_HOT_POSITION_LIST_EVENT{"get_hot_position_list_event"};
inline constexpr ReadRequest<Nothing, ZPResumeRemainsVo> GET_RESUME_REMAIN_EVENT{"get_resume_remain_event"};
// Sends a usage report that a popular position was tapped.
inline constexpr Request<QString> REPORT_RESUME_SEARCH{"report_resume_search"};
}  // namespace ZPResumeEvent

}  // namespace velmora
