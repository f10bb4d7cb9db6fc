#pragma once

#include "car/sourcing/filters/CollectCarQuery.h"
#include "car/sourcing/filters/FilterSheet.h"
#include "car/sourcing/filters/RangeWheels.h"

namespace velmora {

// The panel of the price, the order and the kind of seller. It tells what it shows.
class MoreChooseView : public FilterSheet {
 public:
  MoreChooseView(const MoreOptions& saved, std::function<void(const MoreOptions&)> chosen);

 private:
  static constexpr int LINE_NUM = 4;  // hot buttons in a row

  void recoverOption() override;
  void confirm() override;
  void setQuickPrice(int index);

  const std::function<void(const MoreOptions&)> chosen_;
  const std::shared_ptr<RangeWheels> prices_;
  std::shared_ptr<Group> quickPrices_;
  std::shared_ptr<RadioButtonGroup> sorts_, abilities_;
  int quickPrice_ = -1;  // the highlighted one
  MoreOptions confirmed_;
};

}  // namespace velmora
