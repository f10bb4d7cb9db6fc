#pragma once

#include "car/parts/LocalChooseView.h"
#include "car/sourcing/filters/FilterSheet.h"

namespace velmora {

// The panel for the city: buttons for the large ones, and wheels for all others.
class ReMenLocalChooseView : public FilterSheet {
 public:
  explicit ReMenLocalChooseView(std::function<void(const CityChoice&)> chosen);

 private:
  static constexpr int LINE_NUM = 4;  // buttons in a row

  void recoverOption() override { localView_->recoverOption(); }
  void confirm() override;

  const std::function<void(const CityChoice&)> chosen_;
  const std::shared_ptr<CityWheels> localView_ = std::make_shared<CityWheels>(CityOptions{.isZhiXiaShiOption = true});
};

}  // namespace velmora
