/*
 * Turns the chosen filters into the parameters of a car search and leaves out those that are not
 * set.
 */
#include "car/sourcing/filters/CollectCarQuery.h"

namespace velmora {

Parameters CollectCarQuery::parameters() const {
  const auto range = [](int from, int to) { return QString("%1_%2").arg(from).arg(to); };
  Parameters all{{"isbiz", more.selectedAbility}, {"order", more.selectedSort}};
  if (selecteCity) all.append({"local", *selecteCity});
  if (startYear > 0 && endYear > 0) all.append({"age", range(startYear, endYear)});
  // The end price alone decides here, so a start of 0 is sent too: up to 3 becomes "0_3".
  if (more.selectedEndPrice > 0) all.append({"price", range(more.selectedStartPrice, more.selectedEndPrice)});
  if (!selectedCarBrand.isEmpty()) all.append({"brand", selectedCarBrand});
  if (selectedCarSeries) all.append({"chexi", *selectedCarSeries});
  return all;
}

}  // namespace velmora
