#pragma once

#include "ui/alerts/AlertView.h"
#include "zp/packages/Packages.h"

namespace velmora {

// An alert that offers up to three packages, of which one is chosen. If there is a balance, a line says what is left to
// pay.
class ZPPackageSale : public AlertView {
 public:
  // `lacking` is the part of the package's price that the balance does not cover; 0 if the balance covers it all.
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
  std::shared_ptr<Label> bottonTip;  // null if the balance is 0
};

}  // namespace velmora
