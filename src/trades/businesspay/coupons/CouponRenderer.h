#pragma once

#include "businesspay/coupons/Coupons.h"
#include "screens/RecordRow.h"

namespace velmora {

// The row of one coupon: its tick, its code, its expiry date, its restrictions and its value.
class CouponRenderer : public RecordRow<RespCouponInfoVO> {
 public:
  CouponRenderer();
  static QString idOf(const RespCouponInfoVO& coupon) { return coupon.couponCode; }

 private:
  void show(const RespCouponInfoVO& coupon) override;
  void layoutContents(double width, double height) override;
  std::shared_ptr<Label> addFact(int line, const QString& caption);

  std::shared_ptr<BitmapImage> tick_;
  std::shared_ptr<Label> code_, overdueTimeStr, limit_, value_;
};

}  // namespace velmora
