#pragma once

#include "services/calls/Parameter.h"

namespace velmora {

// What the panel "更多" chooses. The codes are the server's.
struct MoreOptions {
  static constexpr char SORT_POST[] = "adddate", SORT_REFRESH[] = "postdate", SORT_CHANGE[] = "param10126";
  static constexpr char ABILITY_ALL[] = "0|1", ABILITY_INDIVIDUAL[] = "0", ABILITY_SELLER[] = "1";
  static constexpr int NO_LIMIT = 999999;

  int selectedStartPrice = 0, selectedEndPrice = 0;  // in 10,000 yuan; with an end of 0 prices are not asked about
  QString selectedSort = SORT_POST;
  QString selectedAbility = ABILITY_ALL;  // the kind of seller

  bool operator==(const MoreOptions&) const = default;
};

// The rows on which the two wheels of years stand; -1 for one that was never confirmed.
struct YearPlaces {
  int startYearIndex = -1, endYearIndex = -1;

  bool operator==(const YearPlaces&) const = default;
};

// Which cars are wanted. A city and a series that were chosen are sent also when they are empty, which means any.
struct CollectCarQuery {
  std::optional<QString> selecteCity;
  int startYear = 0, endYear = 0;  // of the first registration
  QString selectedCarBrand;
  std::optional<QString> selectedCarSeries;
  MoreOptions more;

  Parameters parameters() const;
};

}  // namespace velmora
