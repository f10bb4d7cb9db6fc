#pragma once

#include "businesspay/coupons/CouponRenderer.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

class TextInput;

// The screen on which the merchant chooses coupons for a purchase. If they go back without confirming, the earlier
// choice stays.
class CouponView : public Screen {
 public:
  CouponView(const ReqCouponInfoVO& purpose, const CouponChoice& defaultcoupon);

 private:
  void addCodeBar(VGroup& inset);
  bool lacksList() const;  // if the list has not loaded yet, shows a warning and returns true
  void addCoupon();
  void added(const QString& typed, const std::shared_ptr<RespCouponInfoVO>& coupon);
  void tick(const QString& code, bool ticked);
  void confirm();

  const ReqCouponInfoVO reqCouponInfo;
  const bool hadCoupons_;
  qint64 addedAt_ = 0;  // Clock::ticks() when a typed coupon was last added
  bool hasList_ = false;
  QSet<QString> selectedCoupons;  // the codes of the ticked coupons
  std::shared_ptr<PagedList<CouponRenderer, ReqCouponInfoVO>> couponList;
  std::shared_ptr<TextInput> couponCode;
  std::shared_ptr<Button> submitButton;
};

}  // namespace velmora
