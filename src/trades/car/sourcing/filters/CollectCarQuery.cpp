#include "car/sourcing/filters/CollectCarQuery.h"

namespace velmora {

QString MoreOptions::caption() const {
  const bool hasHighest = selectedEndPrice > 0 && selectedEndPrice != NO_LIMIT;
  if (hasHighest && selectedStartPrice > 0) return QString("%1-%2万").arg(selectedStartPrice).arg(selectedEndPrice);
  if (hasHighest) return QString("%1万以下").arg(selectedEndPrice);
  if (selectedEndPrice > 0 && selectedStartPrice > 0) return QString("%1万以上").arg(selectedStartPrice);
  return selectedAbility == ABILITY_INDIVIDUAL ? "个人" : selectedAbility == ABILITY_SELLER ? "商家" : "更多";
}

Parameters CollectCarQuery::parameters() const {
  const auto range = [](int from, int to) { return QString("%1_%2").arg(from).arg(to); };
  Parameters all{{"isbiz", more.selectedAbility}, {"order", more.selectedSort}};
  if (selecteCity) all.append({"local", *selecteCity});
  if (startYear > 0 && endYear > 0) all.append({"age", range(startYear, endYear)});
  if (more.selectedEndPrice > 0) all.append({"price", range(more.selectedStartPrice, more.selectedEndPrice)});
  if (!selectedCarBrand.isEmpty()) all.append({"brand", selectedCarBrand});
  if (selectedCarSeries) all.append({"chexi", *selectedCarSeries});
  return all;
}

}  // namespace velmora
