/*
 * Describes the dealer's lists of posts as constant data, so that one panel class and one row
 * class can serve them all. CarListView makes a tab and a CarListPanel for each list from
 * offered(). The panel uses the address of its CarListKind as the filter of its page requests, and
 * the rows choose their tag by the badge.
 */
#pragma once

#include "events/Reports.h"
#include "imsocket/ershouche/ErShouCheItems.h"

namespace velmora {

// One of the dealer's four lists of posts: which posts it reads, the badge of its rows, and its usage reports.
struct CarListKind {
  // WHILE_PUSHED tags only pushed posts, PUSH_STATE tags a post either way, and PROMOTION_STATE
  // tells whether the promotion is in use or paused. The first two show no tag if the membership
  // does not include pushing.
  enum Badge { WHILE_PUSHED, PUSH_STATE, PROMOTION_STATE };

  const char *caption, *empty;
  int postType;
  bool needsCookie = false;
  Badge badge = PUSH_STATE;
  // MY_JINGZHUN_LIST leaves out rowReport and searchReport, so they keep these defaults.
  // Designated initializers have to follow the order of the fields.
  const char *tabReport, *rowReport = "", *searchReport = "", *publishReport;
};

namespace CarConstDefinition {

// CarListView compares these constants by address. An inline constexpr variable has one address in
// the whole program, so a list is recognised everywhere, while a copy of it would not be.
inline constexpr CarListKind MY_POST_LIST{.caption = "显示中",
                                          .empty = "您还没有在售的车源\n点击右上角发布一条吧",
                                          .postType = EConstErShouCheGetPostType::GET_ERSHOUCHE_ALL,
                                          .badge = CarListKind::WHILE_PUSHED,
                                          .tabReport = ReportLogData::CAR_TAB_MYPOST,
                                          .rowReport = ReportLogData::CAR_LIST_CLICK_MYPOST,
                                          .searchReport = ReportLogData::CAR_SEARCH_CLICK_MYPOST,
                                          .publishReport = ReportLogData::CAR_PUBLISH_CLICK_MYPOST};

inline constexpr CarListKind MY_REFRESH_LIST{.caption = "刷新",
                                             .empty = "您还没有刷新过车源\n在车源详情里可以刷新",
                                             .postType = EConstErShouCheGetPostType::GET_ERSHOUCHE_REFRESH,
                                             .needsCookie = true,
                                             .tabReport = ReportLogData::CAR_TAB_REFRESH,
                                             .rowReport = ReportLogData::CAR_LIST_CLICK_REFRESH,
                                             .searchReport = ReportLogData::CAR_SEARCH_REFRESH,
                                             .publishReport = ReportLogData::CAR_PUBLISH_CLICK_REFRESH};

inline constexpr CarListKind MY_JINGZHUN_LIST{.caption = "精准推广",
                                              .empty = "您还没有精准推广的车源\n在车源详情里可以开通",
                                              .postType = EConstErShouCheGetPostType::GET_ERSHOUCHE_ACCURATE,
                                              .needsCookie = true,
                                              .badge = CarListKind::PROMOTION_STATE,
                                              .tabReport = ReportLogData::CAR_TAB_JINGZHUN,
                                              .publishReport = ReportLogData::CAR_PUBLISH_CLICK_JINGZHUN};

inline constexpr CarListKind MY_PUSH_LIST{.caption = "优先推送",
                                          .empty = "您还没有推送中的车源\n在车源详情里可以推送",
                                          .postType = EConstErShouCheGetPostType::GET_ERSHOUCHE_PRIORITY,
                                          .tabReport = ReportLogData::CAR_TAB_PUSH,
                                          .rowReport = ReportLogData::CAR_LIST_CLICK_PUSH,
                                          .searchReport = ReportLogData::CAR_SEARCH_PUSH,
                                          .publishReport = ReportLogData::CAR_PUBLISH_CLICK_PUSH};

// Returns the lists that the dealer's membership includes, in the order of their tabs.
std::vector<const CarListKind*> offered();

}  // namespace CarConstDefinition
}  // namespace velmora
