#pragma once

#include "car/sourcing/SourcingModel.h"
#include "model/ClassifyListDataItem.h"
#include "runtime/Subscription.h"

namespace velmora {

// A brand, or a series of one.
struct CarBrandVO : ClassifyListDataItem {
  using Pointer = std::shared_ptr<CarBrandVO>;

  QString id;
  QString vid;                  // what a query names it by
  bool isAll = false;           // it stands for every series of its brand
  std::vector<Pointer> series;  // of a brand, once they have been fetched
};

using CarBrandList = std::vector<CarBrandVO::Pointer>;

// Either may be null.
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
  Reply<CarBrandList> waiting_;  // for the brands that are on their way: the picker that asked last
  const Subscription gone_;
};

}  // namespace velmora
