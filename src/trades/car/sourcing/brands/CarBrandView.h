#pragma once

#include "car/sourcing/brands/CarBrands.h"
#include "screens/Screen.h"
#include "ui/lists/ClassifyList.h"

namespace velmora {

// The screen on which a brand and one of its series are picked. The header's back tells what is marked; the back key
// tells nothing.
class CarBrandView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "carBrandViewController";
  using Marks = std::shared_ptr<CarBrandChoice>;

  // The marks stay with the opener, for the next time.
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
