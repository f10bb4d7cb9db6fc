#pragma once

#include "car/sourcing/filters/CollectCarQuery.h"
#include "car/sourcing/filters/FilterSheet.h"
#include "car/sourcing/filters/RangeWheels.h"

namespace velmora {

// The panel for the price, the sorting and the kind of seller. After "确定", `chosen` gets all values that it shows.
class MoreChooseView : public FilterSheet {
 public:
  MoreChooseView(const MoreOptions& saved, std::function<void(const MoreOptions&)> chosen);

 private:
  static constexpr int LINE_NUM = 4;  // buttons in a row

  void recoverOption() override;
  void confirm() override;
  void setQuickPrice(int index);

  const std::function<void(const MoreOptions&)> chosen_;
  const std::shared_ptr<RangeWheels> prices_;
  std::shared_ptr<Group> quickPrices_;
  std::shared_ptr<RadioButtonGroup> sorts_, abilities_;
  int quickPrice_ = -1;  // the index of the highlighted price; -1 for none
  MoreOptions confirmed_;
};

}  // namespace velmora
