#pragma once

#include "services/calls/Parameter.h"

namespace velmora {

// The filters in the panel "更多" (more). The texts are the server's codes.
struct MoreOptions {
  static constexpr char SORT_POST[] = "adddate", SORT_REFRESH[] = "postdate", SORT_CHANGE[] = "param10126";
  static constexpr char ABILITY_ALL[] = "0|1", ABILITY_INDIVIDUAL[] = "0", ABILITY_SELLER[] = "1";
  static constexpr int NO_LIMIT = 999999;

  int selectedStartPrice = 0, selectedEndPrice = 0;  // in 10,000 yuan; any price if the end is 0
  QString selectedSort = SORT_POST;
  QString selectedAbility = ABILITY_ALL;  // the kind of seller

  bool operator==(const MoreOptions&) const = default;
};

// The selected rows of the two wheels of years; -1 if the dealer has never confirmed a selection.
struct YearPlaces {
  int startYearIndex = -1, endYearIndex = -1;

  bool operator==(const YearPlaces&) const = default;
};

// The filters for cars. City and series are not sent while they are nullopt. An empty text is sent, and means "any".
struct CollectCarQuery {
  std::optional<QString> selecteCity;
  int startYear = 0, endYear = 0;  // the range for the year of first registration; any year if they are 0
  QString selectedCarBrand;
  std::optional<QString> selectedCarSeries;
  MoreOptions more;

  Parameters parameters() const;
};

}  // namespace velmora
