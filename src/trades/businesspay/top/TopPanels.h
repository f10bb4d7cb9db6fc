#pragma once

#include "businesspay/coupons/CouponOptionItemComponent.h"
#include "businesspay/top/PostTop.h"

namespace velmora {

// The choices of one way to the top, what they cost, the agreement to the rules, and the button. A panel asks nothing
// of the server by itself.
class TopPanel : public VGroup {
 public:
  std::function<void(const CreateTopDataVO&)> sureUploadTop;

  void couponUpdate(const ReqCouponInfoVO& purpose, const CouponChoice& choice);

 protected:
  explicit TopPanel(const QString& topTips);

  virtual CreateTopDataVO choice() const = 0;
  virtual void submit() { sureUploadTop(choice()); }
  void addCouponRow(const QString& postId, ReqCouponInfoVO::Kind kind);
  CouponChoice coupons() const { return couponRow_ ? couponRow_->choice() : CouponChoice(); }
  void showTotal(std::optional<Money> total);
  // As it shows; nothing until it is known.
  std::optional<Money> price() const { return price_; }

  VGroup& rows;
  std::shared_ptr<Label> summary, tip;

 private:
  void addAgreement(VGroup& inset);

  std::shared_ptr<CouponOptionItemComponent> couponRow_;
  std::optional<Money> price_;
};

// At once, for so many hours.
class ImmediatePostTopView : public TopPanel {
 public:
  ImmediatePostTopView(const Promoted& post, const QList<TopOffers::Immediate>& listData);

  // "23小时", "1.5天"
  static QString durationOf(int hours);

 private:
  CreateTopDataVO choice() const override;
  void select(int index);

  const QList<TopOffers::Immediate> listData;
  TopOffers::Immediate chosen_;
  std::shared_ptr<PostTopOptionItemComponent> durationRow_;
};

// Over a span of days, whose price the server tells.
class PlanPostTopView : public TopPanel {
 public:
  using AskTotal = std::function<void(const TopPlan&)>;

  // A running plan is changed without coupons.
  PlanPostTopView(const Promoted& post, const QList<TopOffers::Plan>& listData, bool isUpdateState,
                  AskTotal getTopMoney);

  // For the plan that was asked for last; nothing when the server did not tell.
  void updateTopMoney(std::optional<Money> total);
  // Of him, or by a new day: no plan begins before tomorrow.
  void planChanged();

 private:
  CreateTopDataVO choice() const override;
  void pickDay(const QString& title, QDate first, QDate last, QDate& day);
  void select(int index);
  void submit() override;

  const QList<TopOffers::Plan> listData;
  const AskTotal getTopMoney;
  TopPlan plan_;
  bool awaitsTotal_ = false;
  std::shared_ptr<PostTopOptionItemComponent> planRow_, startRow_, endRow_;
};

// With a chance that the site has given away.
class FreePostTopView : public TopPanel {
 public:
  explicit FreePostTopView(const QList<TopOffers::Free>& listData);

 private:
  CreateTopDataVO choice() const override { return {.topType = FREE_TOP, .setHour = hours_}; }
  void select(int index);

  const QList<TopOffers::Free> listData;
  int hours_ = 0;
  std::shared_ptr<PostTopOptionItemComponent> chanceRow_;
};

}  // namespace velmora
