/*
 * Turns a purchase into request fields, and reads just the codes of its coupons for callers that
 * don't need the full records.
 */
#include "businesspay/coupons/Coupons.h"

namespace velmora {

Parameters ReqCouponInfoVO::fieldsOf(const QString& userId) const {
  return {{"userId", userId},   {"infoId", postId},     {"cateId", cateId},
          {"localId", localId}, {"adSource", adSource}, {"couponType", couponType}};
}

void readCouponCodes(WebCalls& web, const QString& userId, const ReqCouponInfoVO& purpose,
                     const Reply<QStringList>& reply) {
  const auto codesIn = [](const Json& coupons) -> std::optional<QStringList> {
    // An answer that is not a list gives nullopt, so that it is not mistaken for an empty list,
    // which means no coupons.
    if (!coupons.isList()) return std::nullopt;
    return coupons.list([](const Json& coupon) { return coupon["couponCode"].text(); });
  };
  web.post("/business/coupon/getlist", purpose.fieldsOf(userId)).within(WebCalls::ANSWER_MS).read(codesIn, reply);
}

}  // namespace velmora
