#pragma once

#include "car/parts/LocalChooseView.h"
#include "car/sourcing/filters/FilterSheet.h"

namespace velmora {

// The panel of the city: the large ones at a tap, and the wheels for any other.
class ReMenLocalChooseView : public FilterSheet {
 public:
  explicit ReMenLocalChooseView(std::function<void(const CityChoice&)> chosen);

 private:
  static constexpr int LINE_NUM = 4;  // hot buttons in a row

  void recoverOption() override { localView_->recoverOption(); }
  void confirm() override;

  const std::function<void(const CityChoice&)> chosen_;
  const std::shared_ptr<CityWheels> localView_ = std::make_shared<CityWheels>(CityOptions{.isZhiXiaShiOption = true});
};

}  // namespace velmora
