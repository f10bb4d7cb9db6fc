#pragma once

#include "car/sourcing/filters/CollectCarQuery.h"

namespace velmora {

// The filters that are kept for the dealer's next visit. They are stored in the database of this dealer.
struct SavedCarFilters {
  MoreOptions moreChooseOption;
  YearPlaces caragelimitOption;

  static SavedCarFilters read();
  [[nodiscard]] static bool save(const MoreOptions& options);
  [[nodiscard]] static bool save(const YearPlaces& places);
};

}  // namespace velmora
