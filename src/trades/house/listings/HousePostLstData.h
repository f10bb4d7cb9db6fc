#pragma once

#include "model/PostLstData.h"

namespace velmora {

// The record of one of the broker's listings, or of a bid: the lists have the same kind of row for both. `status` says
// whether the listing is pushed, which means that the site's lists show it for some days. In a row about a bid or a
// paid promotion, `status` may be wrong until the detail screen has loaded it.
struct HousePostLstData : PostLstData {
  enum Status { NOT_PUSHED = 1, PUSHED = 2 };

  // Whether the listing has these paid promotions: a place at the top, smart promotion, bids. Known only in the list of
  // all promoted listings, and false elsewhere. The detail screen also sets isTop.
  bool isTop = false;
  bool isIntelligent = false;
  bool isBidding = false;

  // Shown only in a list for one kind of promotion, such as the list of the listings at the top: the text about this
  // promotion, and whether it is running.
  QString promotionState;
  bool isPromotionUseing = false;

  bool isPushed() const { return status == PUSHED; }
};

// How a listing was changed. IMEvent::POST_STATUS_CHANGE_SUCCESS carries one of these with the listing.
namespace PostLstStatusType {
inline constexpr char VIPPOST_PUSH[] = "vippost_push";
inline constexpr char VIPPOST_CANCELPUSH[] = "vippost_cancelpush";
// The listing was refreshed. Its refreshNum already includes this refresh, unless the number is unknown (-1).
inline constexpr char VIPPOST_REFRESH[] = "vippost_refresh";
inline constexpr char VIPPOST_DELETE[] = "vippost_delete";
inline constexpr char VIPPOST_REALHOUSE[] = "vippost_realhouse";
inline constexpr char VIPPOST_CANCELREALHOUSE[] = "vippost_cancelrealhouse";
inline constexpr char VIPPOST_TAXFREE[] = "vippost_taxfree";
inline constexpr char VIPPOST_CANCELTAXFREE[] = "vippost_canceltaxfree";
// The listing was refreshed in the list of real houses or of tax-free homes, which uses up no quota. The listing's
// refresh count in that list already includes this refresh, unless the count is unknown (-1).
inline constexpr char VIPPOST_MARKREFRESH[] = "vippost_markrefresh";
}  // namespace PostLstStatusType

}  // namespace velmora
