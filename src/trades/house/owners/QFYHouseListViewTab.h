#pragma once

#include "ui/component/Label.h"
#include "ui/tabs/IMTabItem.h"

namespace velmora {

// One tab of the owners' listings: its text, and a count in a ring while there is something new in it.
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

// The bar of the two tabs, at the foot of their screen.
class QFYHouseListViewTab : public HGroup {
 public:
  static constexpr double HEIGHT = 98;

  QFYHouseListViewTab();

  const std::shared_ptr<QFYIMTabItem> houseListTab = add<QFYIMTabItem>("抢房源");
  const std::shared_ptr<QFYIMTabItem> disposeHouseListTab = add<QFYIMTabItem>("已抢房源");
};

}  // namespace velmora
