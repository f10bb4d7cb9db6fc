/*
 * Keeps the coupon choice and the price of one purchase, and writes the row's title anew whenever
 * either is set.
 */
#include "businesspay/coupons/CouponOptionItemComponent.h"

#include "mvc/Framework.h"

namespace velmora {

// The base class is built before reqCouponInfo and choice_. The callback may still name them,
// since it reads them only at a tap.
CouponOptionItemComponent::CouponOptionItemComponent(const ReqCouponInfoVO& purpose)
    : PostTopOptionItemComponent(
          {}, [this] { Framework::getInstance().broadcast(BusinessPayEvent::SHOW_COUPON, reqCouponInfo, choice_); }),
      reqCouponInfo(purpose) {
  line->addElementAt(quanImage, 0);
  showChoice();
}

void CouponOptionItemComponent::couponUpdate(const ReqCouponInfoVO& purpose, const CouponChoice& choice) {
  if (purpose != reqCouponInfo) return;
  choice_ = choice;
  showChoice();
}

void CouponOptionItemComponent::setPrice(std::optional<Money> price) {
  price_ = price;
  showChoice();
}

void CouponOptionItemComponent::showChoice() {
  // Caps the discount at the price: coupons worth 50 show 30 for a price of 30, and 50 while the
  // price is unknown.
  const Money off = std::min(choice_.value, price_.value_or(choice_.value));
  const qsizetype count = choice_.codes.size();
  setTitle(count ? QString("您使用了%1张优惠劵抵扣%2元").arg(count).arg(off.text()) : "使用优惠劵");
  quanImage->setShown(count > 0);
}

}  // namespace velmora
