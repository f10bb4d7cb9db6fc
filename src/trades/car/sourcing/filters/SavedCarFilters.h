#pragma once

#include "car/sourcing/filters/CollectCarQuery.h"

namespace velmora {

// What the dealer finds again when he comes back. It lies in his own database.
struct SavedCarFilters {
  MoreOptions moreChooseOption;
  YearPlaces caragelimitOption;

  static SavedCarFilters read();
  [[nodiscard]] static bool save(const MoreOptions& options);
  [[nodiscard]] static bool save(const YearPlaces& places);
};

}  // namespace velmora
