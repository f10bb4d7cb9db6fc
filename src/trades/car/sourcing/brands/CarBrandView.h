#pragma once

#include "car/sourcing/brands/CarBrands.h"
#include "screens/Screen.h"
#include "ui/lists/ClassifyList.h"

namespace velmora {

// The screen to select a car brand and one of its series. The header's back button confirms what is selected so far,
// and calls `chosen`. The back key closes the screen without that call.
class CarBrandView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "carBrandViewController";
  using Marks = std::shared_ptr<CarBrandChoice>;

  // `marks` is the selection, which the screen shows and changes. The caller keeps it, so that the screen shows it
  // again the next time.
  CarBrandView(const Marks& marks, std::function<void(const CarBrandChoice&)> chosen);

  void leave() override { choose(*marks_); }

 private:
  void addAllBrandsRow();
  void addLists();
  void markBrand(const CarBrandVO::Pointer& brand);
  void slideSeriesIn();
  void choose(const CarBrandChoice& choice);

  const Marks marks_;
  const std::function<void(const CarBrandChoice&)> chosen_;
  const std::shared_ptr<ListOf<CarBrandVO>> brands_ = std::make_shared<ListOf<CarBrandVO>>();
  const std::shared_ptr<ListOf<CarBrandVO>> series_ = std::make_shared<ListOf<CarBrandVO>>();
  std::shared_ptr<Group> seriesPanel_;
  Tween slide_;
};

}  // namespace velmora
