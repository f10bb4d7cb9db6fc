/*
 * Answers the coupon screen's requests from the server, and registers the model together with the
 * controller that opens the screen. The list and a typed code take different calls, but both
 * describe the purchase with the same fields and turn rows into records through couponOf(). Both
 * also need the user's id, so userInfo must be set before the first request.
 */
#include "businesspay/BusinesspayStartConfig.h"
#include "businesspay/coupons/CouponView.h"
#include "model/AbstractHandleModel.h"

namespace velmora {
namespace {

class CouponModel : public AbstractHandleModel {
 public:
  CouponModel() {
    // Passes on only the filter and no page number, since one answer holds the whole list;
    // couponsOf() therefore sets `more` to false.
    serve(CouponEvent::GET_COUPON_LIST,
          [this](const PageQuery<ReqCouponInfoVO>& page, const auto& answer) { getList(page.filter, answer); });
    Changes::instance()
        .define(CouponEvent::ADD_COUPON,
                [this](const TypedCoupon& typed, const Reply<Coupon>& reply) {
                  const Parameters fields = typed.purpose.fieldsOf(userInfo->selfUid)
                                            << Parameter("couponCode", typed.couponCode);
                  web_.post("/business/coupon/add", fields).changing().traced("添加优惠劵:").read(couponOf, reply);
                })
        .to(&TypedCoupon::couponCode, &TypedCoupon::couponCode)
        .repeatable();
  }

  std::shared_ptr<UserInfo> userInfo;

 private:
  using Coupon = std::shared_ptr<RespCouponInfoVO>;

  void getList(const ReqCouponInfoVO& purpose, const Reply<Page<RespCouponInfoVO>>& reply) {
    web_.post("/business/coupon/getlist", purpose.fieldsOf(userInfo->selfUid))
        .traced("加载优惠劵列表完成:")
        .read(couponsOf, reply);
  }
  // Returns nullopt for a coupon without a code, since it cannot be used.
  static std::optional<Coupon> couponOf(const Json& row) {
    const auto coupon = std::make_shared<RespCouponInfoVO>();
    coupon->couponCode = row["couponCode"].text();
    // A missing or negative value counts as zero, so that no coupon can lower the sum in a
    // CouponChoice.
    coupon->parValue = std::max(Money(), row["parValue"].fen().value_or(Money()));
    coupon->overdueTime = row["overdueTime"].wholeNumber().value_or(0);
    coupon->limit = row["limit"].text();
    return coupon->couponCode.isEmpty() ? std::nullopt : std::optional(coupon);
  }
  static std::optional<Page<RespCouponInfoVO>> couponsOf(const Json& rows) {
    if (!rows.isList()) return std::nullopt;
    Page<RespCouponInfoVO> all{.more = false};
    // Skips rows without a code instead of rejecting the answer: three rows, one of them without a
    // code, give two coupons.
    for (const auto& coupon : rows.list(couponOf))
      if (coupon) all.rows.push_back(*coupon);
    return all;
  }

  WebCalls web_;
};

}  // namespace

// The controller finds its model by the name "couponModel", so both places must use the same one.
// The two values that SHOW_COUPON carries become the constructor arguments of CouponView, in this
// order.
void BusinesspayStartConfig::declareCoupons() {
  bean<CouponModel>("couponModel").with(&CouponModel::userInfo, "userInfo");
  bean<ScreenController>("couponController")
      .with(&ScreenController::model, "couponModel")
      .on(BusinessPayEvent::SHOW_COUPON, &ScreenController::open<CouponView, ReqCouponInfoVO, CouponChoice>);
}

}  // namespace velmora
