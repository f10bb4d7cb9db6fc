/*
 * Defines the two kinds of urgent posts, with their texts, server numbers and report keys, in one
 * place. Screens take a kind from at() and read its fields, so they need no branches of their own
 * for most differences.
 */
#include "car/board/QuickBusiness.h"

#include "car/Reports.h"

namespace velmora {

// Both kinds are static, so the returned reference stays valid and its address can be kept, as
// UrgentFilter and OwnUrgentPost do.
const UrgentKind& UrgentKind::at(int index) {
  using namespace CarReportLogData;
  // The text for an empty public list suggests publishing the opposite kind, whereas the text for
  // the dealer's own empty list suggests this kind.
  static constexpr UrgentKind WANT{.index = 0,
                                   .code = 678460,
                                   .name = "急求",
                                   .publish = "发布急求",
                                   .manage = "管理急求",
                                   .noPosts = "目前还没有您所需的急求信息，您可以发布一条急售信息，让客户主动上门",
                                   .noOwnPosts = "您还没有发布过急求信息，先发布一条吧",
                                   .publishFirst = "发布急求信息",
                                   .publishReport = PUBLISH_JIQIU_CLICK,
                                   .shareReport = SHARE_JIQIU_INFO,
                                   .updateReport = CAR_JIQIU_UPDATE_CLICK,
                                   .updatedReport = CAR_JIQIU_UPDATE_SUCCESS};
  static constexpr UrgentKind SELL{.index = 1,
                                   .code = 678461,
                                   .name = "急售",
                                   .publish = "发布急售",
                                   .manage = "管理急售",
                                   .noPosts = "目前还没有您所需的急售信息，您可以发布一条急求信息，让客户主动上门",
                                   .noOwnPosts = "您还没有发布过急售信息，先发布一条吧",
                                   .publishFirst = "发布急售信息",
                                   .publishReport = PUBLISH_JISHOU_CLICK,
                                   .shareReport = SHARE_JISHOU_INFO,
                                   .updateReport = CAR_JISHOU_UPDATE_CLICK,
                                   .updatedReport = CAR_JISHOU_UPDATE_SUCCESS};
  // No index is rejected: 0 gives WANT, and anything else, such as -1 or 2, gives SELL.
  return index == WANT.index ? WANT : SELL;
}

}  // namespace velmora
