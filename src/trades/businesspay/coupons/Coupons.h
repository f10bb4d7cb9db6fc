#pragma once

#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"
#include "utils/Money.h"

namespace velmora {

// The purchase for which coupons are requested.
struct ReqCouponInfoVO {
  enum AdSource { ADSOURCE_JZ = 1, ADSOURCE_ZN, ADSOURCE_ZD, ADSOURCE_FCJJ };
  enum Kind { COUPONTYPE_JZ = 1, COUPONTYPE_ZN, COUPONTYPE_LJZD, COUPONTYPE_JHZD, COUPONTYPE_FCJJ };

  QString postId;
  AdSource adSource = ADSOURCE_ZD;
  Kind couponType = COUPONTYPE_LJZD;
  int cateId = 0, localId = 0;

  Parameters fieldsOf(const QString& userId) const;
  bool operator==(const ReqCouponInfoVO&) const = default;
};

// Requests the codes of the coupons that the merchant can still use for this purchase.
void readCouponCodes(WebCalls& web, const QString& userId, const ReqCouponInfoVO& purpose,
                     const Reply<QStringList>& reply);

struct RespCouponInfoVO : PullDropListDataItem {
  QString couponCode;
  Money parValue;
  qint64 overdueTime = 0;
  QString limit;
  bool selected = false;
};

// The coupons that the merchant uses for one purchase. `value` is what they are worth together, which may be more than
// the price.
struct CouponChoice {
  QStringList codes;
  Money value;
  bool operator==(const CouponChoice&) const = default;

  void add(const RespCouponInfoVO& coupon) {
    codes += coupon.couponCode;
    value = value + coupon.parValue;
  }
};

struct TypedCoupon {
  ReqCouponInfoVO purpose;
  QString couponCode;
  bool operator==(const TypedCoupon&) const = default;
};

namespace BusinessPayEvent {
// Opens the screen with the coupons. Carries the purchase, and the coupons that are already chosen for it.
inline constexpr Event<ReqCouponInfoVO, CouponChoice> SHOW_COUPON{"show_coupon"};
}  // namespace BusinessPayEvent

namespace CouponEvent {
inline constexpr PageRequest<RespCouponInfoVO, ReqCouponInfoVO> GET_COUPON_LIST{"get_coupon_list"};
inline constexpr Change<TypedCoupon, std::shared_ptr<RespCouponInfoVO>> ADD_COUPON{"add_coupon", "添加优惠劵"};
// Sent when the merchant has confirmed a choice of coupons, which may be empty. Carries the purchase for which they
// were chosen, and the coupons. A listener must ignore coupons for another purchase.
inline constexpr Event<ReqCouponInfoVO, CouponChoice> USE_COUPON{"use_coupon"};
}  // namespace CouponEvent

}  // namespace velmora
