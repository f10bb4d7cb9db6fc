#pragma once

#include "car/sourcing/filters/CollectCarQuery.h"
#include "car/sourcing/filters/FilterSheet.h"
#include "car/sourcing/filters/RangeWheels.h"

namespace velmora {

struct CarAgeChoice {
  int startYear, endYear;
  QString caption;
  std::optional<YearPlaces> places = {};  // the selected rows of the two wheels; nullopt if a button was tapped instead
};

// The panel for a car's age: buttons for the usual ones, and two wheels for any range of years.
class ReMenCarAgeLimitChoose : public FilterSheet {
 public:
  ReMenCarAgeLimitChoose(const YearPlaces& saved, std::function<void(const CarAgeChoice&)> chosen);

 private:
  static constexpr int LINE_NUM = 2;  // buttons in a row

  void recoverOption() override;
  void confirm() override;

  const std::function<void(const CarAgeChoice&)> chosen_;
  const std::shared_ptr<RangeWheels> chooseView;
  YearPlaces confirmed_;
};

}  // namespace velmora
