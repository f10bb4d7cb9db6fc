#pragma once

#include "car/sourcing/filters/CollectCarQuery.h"
#include "car/sourcing/filters/FilterSheet.h"
#include "car/sourcing/filters/RangeWheels.h"

namespace velmora {

struct CarAgeChoice {
  int startYear, endYear;
  QString caption;
  std::optional<YearPlaces> places = {};  // of a choice that was made on the wheels
};

// The panel of a car's age: the usual ones at a tap, and two wheels for any range of years.
class ReMenCarAgeLimitChoose : public FilterSheet {
 public:
  ReMenCarAgeLimitChoose(const YearPlaces& saved, std::function<void(const CarAgeChoice&)> chosen);

 private:
  static constexpr int LINE_NUM = 2;  // hot buttons in a row

  void recoverOption() override;
  void confirm() override;

  const std::function<void(const CarAgeChoice&)> chosen_;
  const std::shared_ptr<RangeWheels> chooseView;
  YearPlaces confirmed_;
};

}  // namespace velmora
