#pragma once

#include "businesspay/coupons/Coupons.h"
#include "businesspay/parts/PayRows.h"

namespace velmora {

// The row of a purchase that holds its coupons, and opens the screen on which they are chosen.
class CouponOptionItemComponent : public PostTopOptionItemComponent {
 public:
  explicit CouponOptionItemComponent(const ReqCouponInfoVO& purpose);

  const CouponChoice& choice() const { return choice_; }
  // Takes the choice, if it was made for this row.
  void couponUpdate(const ReqCouponInfoVO& purpose, const CouponChoice& choice);
  // Coupons take off no more than the price, where that is known.
  void setPrice(std::optional<Money> price);

 private:
  void showChoice();

  const ReqCouponInfoVO reqCouponInfo;
  CouponChoice choice_;
  std::optional<Money> price_;
  const std::shared_ptr<BitmapImage> quanImage = std::make_shared<BitmapImage>("resource3_0/pay/coupon.png");
};

}  // namespace velmora
