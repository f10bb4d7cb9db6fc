/*
 * Builds the labels of a coupon row once and refills them in show(). The value at the right varies
 * in width, so show() also asks for a new layout, in which the code and the expiry date get the
 * room that the value leaves.
 */
#include "businesspay/coupons/CouponRenderer.h"

#include "businesspay/parts/PayRows.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double COUPON_HEIGHT = 168, FIRST_FACT = 20, FACT_PITCH = 44, CAPTIONS_LEFT = 96, FACTS_LEFT = 222;
constexpr double VALUE_GAP = 12;
constexpr Style FACT{.color = 0x40352D, .size = 26, .fontName = fonts::LIGHT};
constexpr Style FACE_VALUE{.color = 0xF54F40, .size = 36, .fontName = fonts::MEDIUM, .textfieldautosize = "right"};

}  // namespace

CouponRenderer::CouponRenderer() : RecordRow(COUPON_HEIGHT) {
  tick_ = content->add<BitmapImage>();
  tick_->setMiddleLeft(MARGIN);
  code_ = addFact(0, "密        码:");
  overdueTimeStr = addFact(1, "过期时间:");
  limit_ = addFact(2, "使用限制:");
  limit_->setRight(MARGIN);
  value_ = content->add<Label>(FACE_VALUE);
  value_->setMiddleRight(MARGIN);
}

std::shared_ptr<Label> CouponRenderer::addFact(int line, const QString& caption) {
  content->add<Label>(styles::GrayLabel_26, caption)->move(CAPTIONS_LEFT, FIRST_FACT + line * FACT_PITCH);
  const auto fact = content->add<Label>(FACT);
  fact->setTop(FIRST_FACT + line * FACT_PITCH);
  fact->setLeft(FACTS_LEFT);
  return fact;
}

void CouponRenderer::layoutContents(double width, double height) {
  // These edges depend on the current value's text, so they are set before the base class lays out
  // the row.
  for (const auto& fact : {code_, overdueTimeStr}) fact->setRight(MARGIN + value_->preferredWidth() + VALUE_GAP);
  RecordRow::layoutContents(width, height);
}

void CouponRenderer::show(const RespCouponInfoVO& coupon) {
  tick_->setSource(coupon.selected ? "resource3_0/icon/radioSelectd.png" : "resource3_0/icon/radioNormal.png");
  code_->setText(coupon.couponCode);
  // A time of 0, which the model also stores if the server sends none, leaves the date blank.
  overdueTimeStr->setText(coupon.overdueTime > 0 ? TimeShift::getTimeByFormat("YYYY-MM-DD", coupon.overdueTime) : "");
  limit_->setText(coupon.limit);
  value_->setText(coupon.parValue > Money() ? coupon.parValue.text() + "元" : "");
  invalidateDisplayList();
}

}  // namespace velmora
