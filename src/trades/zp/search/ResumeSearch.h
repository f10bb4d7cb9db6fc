#pragma once

#include "model/VipInfo.h"
#include "zp/resumes/Resumes.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

// What résumés are searched by.
struct ZPSearchDataVo {
  DispLocal cityData{1, "北京"};
  QString keyword;
  ResumeOption local, age, exper;

  // A district belongs to its city.
  void moveTo(const DispLocal& city) {
    cityData = city;
    local = {};
  }
};

struct LastResumeSearch {
  ZPSearchDataVo data;
  bool searched = false;  // else only its city may have been chosen
};

// What the recruiter has left to download résumés with.
struct ZPResumeRemainsVo {
  int freeresume = 0, resumeremain = 0;  // points that were given, and bought
  Money balanceremain;
};

enum class SearchFilter { LOCAL, AGE, EXPER };

namespace ZPResumeEvent {
// A first page makes its search the last one.
inline constexpr PageRequest<ZPResumeVo, ZPSearchDataVo> RESUME_SEARCH_EVENT{"resume_search_event"};
inline constexpr PageRequest<ZPResumeVo, ZPSearchDataVo> SEARCH_MORE_RESUME_EVENT{"search_more_resume_event"};
inline constexpr ReadRequest<Nothing, LastResumeSearch> RESUME_GET_LAST_SEARCH_EVENT{"resume_get_last_search_event"};
// The options of a filter, in the city of the last search.
inline constexpr Request<SearchFilter, ResumeOptions> FILTER_CHANGE_EVENT{"filter_change_event"};
inline constexpr ReadRequest<Nothing, QStringList> GET_HOT_POSITION_LIST_EVENT{"get_hot_position_list_event"};
inline constexpr ReadRequest<Nothing, ZPResumeRemainsVo> GET_RESUME_REMAIN_EVENT{"get_resume_remain_event"};
// A hot position was tapped.
inline constexpr Request<QString> REPORT_RESUME_SEARCH{"report_resume_search"};
}  // namespace ZPResumeEvent

}  // namespace velmora
