#pragma once

#include "model/PostLstData.h"

namespace velmora {

// One of the broker's listings, as the lists, its detail and its bids show it. Its `status` says whether it is pushed.
struct HousePostLstData : PostLstData {
  enum Status { NOT_PUSHED = 1, PUSHED = 2 };

  // The paid promotions that it is in.
  bool isTop = false;
  bool isIntelligent = false;
  bool isBidding = false;

  // In the list of one such promotion: how it stands there, in words, and whether that means that it runs.
  QString promotionState;
  bool isPromotionUseing = false;

  bool isPushed() const { return status == PUSHED; }
};

// A MemberPostChange that was made, as the lists of listings hear of it: IMEvent::POST_STATUS_CHANGE_SUCCESS carries it
// with the listing.
namespace PostLstStatusType {
inline constexpr char VIPPOST_PUSH[] = "vippost_push";
inline constexpr char VIPPOST_CANCELPUSH[] = "vippost_cancelpush";
inline constexpr char VIPPOST_REFRESH[] = "vippost_refresh";  // its refreshNum has been raised already
inline constexpr char VIPPOST_DELETE[] = "vippost_delete";
inline constexpr char VIPPOST_REALHOUSE[] = "vippost_realhouse";
inline constexpr char VIPPOST_CANCELREALHOUSE[] = "vippost_cancelrealhouse";
inline constexpr char VIPPOST_TAXFREE[] = "vippost_taxfree";
inline constexpr char VIPPOST_CANCELTAXFREE[] = "vippost_canceltaxfree";
// Refreshed as a real or a tax-free house, which costs no quota. Its count has been raised already.
inline constexpr char VIPPOST_MARKREFRESH[] = "vippost_markrefresh";
}  // namespace PostLstStatusType

}  // namespace velmora
