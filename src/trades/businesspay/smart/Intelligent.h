#pragma once

#include "businesspay/coupons/Coupons.h"
#include "businesspay/parts/Promoted.h"
#include "services/changes/Edited.h"

namespace velmora {

// An amount that the merchant sets, and the server's limits for it; nullopt if there is no such limit.
struct BoundedAmount {
  QString text;  // in yuan
  std::optional<Money> least, most;
  bool operator==(const BoundedAmount&) const = default;
};

// A category or a city for a promotion: whether the promotion runs there, and whether it can.
struct PromotionTarget {
  QString id, name;
  bool isUse = false, canUse = false;
  bool operator==(const PromotionTarget&) const = default;
};

// The smart promotion of one post, as the server has it or proposes it.
struct IntelligentEntry {
  BoundedAmount bid, budget;    // bid: the price per click; budget: the most to spend per day
  int cateId = 0, localId = 0;  // the post's own category and city
  QList<PromotionTarget> cateList, localList;
  bool offersCoupons = false;
  QString couponDesc;
  QString campaignId, subscribeId, creativeId;
  QString picUrl;  // the picture's path on the picture site
  QString advtDesc;
  bool isOn = false;

  bool isNew() const { return subscribeId.toDouble() == 0; }
  bool operator==(const IntelligentEntry&) const = default;
};

struct IntelligentOrder {
  Promoted post;
  Edited<IntelligentEntry> entry;
  QStringList couponCodes = {};
  bool operator==(const IntelligentOrder&) const = default;
};

struct PromotionSwitch {
  Promoted post;
  QString subscribeId;
  bool isOn = false;  // the state to switch to
  bool operator==(const PromotionSwitch&) const = default;
};

namespace IntelligentEvent {
inline constexpr char BID_ABOVE_BUDGET[] = "出价不能高于预算";
inline constexpr ReadRequest<Promoted, IntelligentEntry> REQ_INTELLIGENTINFO{" req_intelligentinfo"};
// Both return the server's message, which may be empty.
inline constexpr Change<IntelligentOrder, QString> INTELLIGENT_INFO_SUBMIT{"intelligent_info_submit", "设置推广"};
inline constexpr Change<PromotionSwitch, QString> INTELLIGENT_STATE_SUBMIT{"intelligent_state_submit", "切换推广"};
// Sent when a request to switch a promotion on or off has ended. Carries the post's id, and whether the promotion is
// on; true also if that is unknown, since the promotion may cost money.
inline constexpr Event<QString, bool> INTELLIGENT_STATE_SETTLED{"intelligent_state_settled"};
}  // namespace IntelligentEvent

}  // namespace velmora
