#pragma once

#include "ui/alerts/AlertView.h"
#include "zp/packages/Packages.h"

namespace velmora {

// An alert with the first three packages of an offer, one of them chosen, and what that leaves to pay.
class ZPPackageSale : public AlertView {
 public:
  // What the balance lacks is never less than nothing.
  using Buy = std::function<void(Money lacking, const ResumePackage& package)>;

  ZPPackageSale(const PackageOffer& offer, Buy buy, std::function<void()> cancel);

 protected:
  void createChildren() override;

 private:
  void addPackage(VGroup& column, int index);
  void select(int index);

  const QList<ResumePackage> paylist;
  const Money balance;
  const Buy buy_;
  const std::function<void()> cancel_;
  std::vector<std::shared_ptr<BitmapImage>> radios_;
  std::shared_ptr<Label> bottonTip;  // null without a balance
};

}  // namespace velmora
