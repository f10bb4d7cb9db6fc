#pragma once

#include "car/sourcing/SourcingModel.h"
#include "model/ClassifyListDataItem.h"
#include "runtime/Subscription.h"

namespace velmora {

// A car brand, or one of its series.
struct CarBrandVO : ClassifyListDataItem {
  using Pointer = std::shared_ptr<CarBrandVO>;

  QString id;
  QString vid;                  // identifies it in queries for cars; `id` is used to load a brand's series
  bool isAll = false;           // the entry "不限车系" (any series) in a brand's list
  std::vector<Pointer> series;  // the brand's series; empty until they are loaded
};

using CarBrandList = std::vector<CarBrandVO::Pointer>;

struct CarBrandChoice {
  CarBrandVO::Pointer selectedCarBrand = {}, selectedCarSeries = {};
};

namespace CollectCarEvent {
inline constexpr ReadRequest<Nothing, CarBrandList> LOAD_CAR_BRAND{"load_car_brand"};
inline constexpr ReadRequest<CarBrandVO::Pointer, CarBrandList> LOAD_CAR_SERIES{"load_car_series"};
}  // namespace CollectCarEvent

// Fetches the brands, and the series of each, once while the app runs: they are the same for every dealer.
class CarBrandViewModel : public SourcingModel {
 public:
  CarBrandViewModel();

 private:
  void loadBrands(const Answer<CarBrandList>& answer);
  void loadSeries(const CarBrandVO::Pointer& brand, const Answer<CarBrandList>& answer);

  CarBrandList brands_;
  // Receives the brands or a failure; null unless the brands are being loaded. If the screen asks again meanwhile, only
  // the newer callback is kept, because the screen ignores the older answer.
  Reply<CarBrandList> waiting_;
  const Subscription gone_;
};

}  // namespace velmora
