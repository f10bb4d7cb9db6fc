#pragma once

#include "businesspay/coupons/Coupons.h"
#include "businesspay/parts/PayRows.h"

namespace velmora {

// The row of a purchase that shows its coupons. A tap opens the screen on which the merchant chooses them.
class CouponOptionItemComponent : public PostTopOptionItemComponent {
 public:
  explicit CouponOptionItemComponent(const ReqCouponInfoVO& purpose);

  const CouponChoice& choice() const { return choice_; }
  // Stores and shows the choice; ignores one that was made for another purchase.
  void couponUpdate(const ReqCouponInfoVO& purpose, const CouponChoice& choice);
  // Sets the price of the purchase; nullopt if it is unknown. If the coupons are worth more than the price, the row
  // shows the price as the discount.
  void setPrice(std::optional<Money> price);

 private:
  void showChoice();

  const ReqCouponInfoVO reqCouponInfo;
  CouponChoice choice_;
  std::optional<Money> price_;
  const std::shared_ptr<BitmapImage> quanImage = std::make_shared<BitmapImage>("resource3_0/pay/coupon.png");
};

}  // namespace velmora
