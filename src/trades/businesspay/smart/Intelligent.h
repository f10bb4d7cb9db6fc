#pragma once

#include "businesspay/coupons/Coupons.h"
#include "businesspay/parts/Promoted.h"

namespace velmora {

// An amount that the merchant sets, between the server's bounds.
struct BoundedAmount {
  QString text;  // in yuan
  std::optional<Money> least, most;
};

// A category or a city in which a promotion can run.
struct PromotionTarget {
  QString id, name;
  bool isUse = false, canUse = false;
};

// The smart promotion of one post, as the server has it or proposes it.
struct IntelligentEntry {
  BoundedAmount bid, budget;    // for a click, for a day
  int cateId = 0, localId = 0;  // the post's own
  QList<PromotionTarget> cateList, localList;
  bool offersCoupons = false;
  QString couponDesc;
  QString campaignId, subscribeId, creativeId;
  QString picUrl;  // its path on the picture site
  QString advtDesc;
  bool isOn = false;

  bool isNew() const { return subscribeId.toDouble() == 0; }
};

struct IntelligentOrder {
  Promoted post;
  IntelligentEntry entry;
  QStringList couponCodes = {};
};

namespace IntelligentEvent {
inline constexpr ReadRequest<Promoted, IntelligentEntry> REQ_INTELLIGENTINFO{" req_intelligentinfo"};
// These two answer at once; how they end is broadcast.
inline constexpr Request<IntelligentOrder> INTELLIGENT_INFO_SUBMIT{"intelligent_info_submit"};
inline constexpr Request<IntelligentOrder> INTELLIGENT_STATE_SUBMIT{"intelligent_state_submit"};
inline constexpr Commits::Progress INTELLIGENT_COMMIT{"intelligent_commit"};
// Post id, and whether its promotion is on after the attempt to switch it.
inline constexpr Event<QString, bool> INTELLIGENT_STATE_SETTLED{"intelligent_state_settled"};
}  // namespace IntelligentEvent

}  // namespace velmora
