#include "car/sourcing/filters/CollectCarQuery.h"

namespace velmora {

Parameters CollectCarQuery::parameters() const {
  const auto range = [](int from, int to) { return QString("%1_%2").arg(from).arg(to); };
  Parameters all{{"isbiz", more.ability}, {"order", more.sort}};
  if (city) all.append({"local", *city});
  if (startYear > 0 && endYear > 0) all.append({"age", range(startYear, endYear)});
  if (more.endPrice > 0) all.append({"price", range(more.startPrice, more.endPrice)});
  if (!brand.isEmpty()) all.append({"brand", brand});
  if (series) all.append({"chexi", *series});
  return all;
}

}  // namespace velmora
