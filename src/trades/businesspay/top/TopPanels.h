#pragma once

#include "businesspay/coupons/CouponOptionItemComponent.h"
#include "businesspay/top/PostTop.h"

namespace velmora {

// The base of the panels on which the merchant chooses how to pin a post to the top of a list. A panel sends no
// requests: its button calls sureUploadTop.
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
  // Returns the price before the coupons are deducted; nullopt while it is unknown, and always for free pinning.
  std::optional<Money> price() const { return price_; }

  VGroup& rows;
  std::shared_ptr<Label> summary, tip;

 private:
  void addAgreement(VGroup& inset);

  std::shared_ptr<CouponOptionItemComponent> couponRow_;
  std::optional<Money> price_;
};

// The panel that pins a post at once, for a number of hours.
class ImmediatePostTopView : public TopPanel {
 public:
  ImmediatePostTopView(const Promoted& post, const QList<TopOffers::Immediate>& listData);

  // Returns a text such as "23小时" or "1.5天".
  static QString durationOf(int hours);

 private:
  CreateTopDataVO choice() const override;
  void select(int index);

  const QList<TopOffers::Immediate> listData;
  TopOffers::Immediate chosen_;
  std::shared_ptr<PostTopOptionItemComponent> durationRow_;
};

// The panel that pins a post by a plan, from one day to another. The server calculates the price.
class PlanPostTopView : public TopPanel {
 public:
  using AskTotal = std::function<void(const TopPlan&)>;

  // `isUpdateState` is true if the post is already pinned by a plan, and the merchant wants to change this plan. For
  // such a change, coupons cannot be used.
  PlanPostTopView(const Promoted& post, const QList<TopOffers::Plan>& listData, bool isUpdateState,
                  AskTotal getTopMoney);

  // Shows the price of the plan. The panel requests this price with getTopMoney, a function that its constructor
  // receives. Call updateTopMoney() when the newest of these requests has ended, with nullopt if it has failed.
  void updateTopMoney(std::optional<Money> total);
  // Call it when the merchant has changed the plan, or a new day has begun. Corrects dates that are too early, and
  // requests the new price.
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

// The panel that pins a post for some hours without payment, if the site has given the merchant free chances to do so.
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
