#pragma once

#include "businesspay/coupons/CouponRenderer.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

class TextInput;

// The coupons that fit one purchase: the merchant ticks some, adds one by its code, and confirms. Going back changes
// nothing.
class CouponView : public Screen {
 public:
  CouponView(const ReqCouponInfoVO& purpose, const CouponChoice& defaultcoupon);

 private:
  void addCodeBar(VGroup& inset);
  bool lacksList() const;  // and says so
  void addCoupon();
  void added(const QString& typed, const std::shared_ptr<RespCouponInfoVO>& coupon);
  void tick(const QString& code, bool ticked);
  void confirm();

  const ReqCouponInfoVO reqCouponInfo;
  const bool hadCoupons_;
  qint64 addedAt_ = 0;  // the last one that he has typed
  bool hasList_ = false;
  QSet<QString> selectedCoupons;  // by their codes
  std::shared_ptr<PagedList<CouponRenderer, ReqCouponInfoVO>> couponList;
  std::shared_ptr<TextInput> couponCode;
  std::shared_ptr<Button> submitButton;
};

}  // namespace velmora
