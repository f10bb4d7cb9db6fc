#pragma once

#include "ui/component/Label.h"
#include "ui/tabs/IMTabItem.h"

namespace velmora {

// One tab of the owners' listings. On the tab of the grabbed ones, a ring shows how many were grabbed since it was last
// open.
class QFYIMTabItem : public IMTabItem {
 public:
  explicit QFYIMTabItem(const QString& text);

  int infoNumber() const { return infoNumber_; }
  void increase() { setInfoNumber(infoNumber_ + 1); }
  void clearInfo() { setInfoNumber(0); }

 private:
  void setInfoNumber(int number);

  int infoNumber_ = 0;
  const std::shared_ptr<Label> infoLabel;
};

// The bar with the two tabs, along the screen's bottom edge.
class QFYHouseListViewTab : public HGroup {
 public:
  static constexpr double HEIGHT = 98;

  QFYHouseListViewTab();

  const std::shared_ptr<QFYIMTabItem> houseListTab = add<QFYIMTabItem>("抢房源");
  const std::shared_ptr<QFYIMTabItem> disposeHouseListTab = add<QFYIMTabItem>("已抢房源");
};

}  // namespace velmora
