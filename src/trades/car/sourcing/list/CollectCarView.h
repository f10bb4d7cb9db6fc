#pragma once

#include "car/sourcing/brands/CarBrands.h"
#include "car/sourcing/filters/ReMenCarAgeLimitChoose.h"
#include "car/sourcing/list/CollectCarFilterItem.h"
#include "car/sourcing/list/CollectCarListItemRenderer.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// The tab "收车": the cars that others offer, below a bar of four filters.
class CollectCarView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "collectCarViewController";

  CollectCarView();

 private:
  void addFilterBar();
  void addList();
  void showGuide();
  void fold(EventObject&);

  void askCity();
  void askBrand();
  void askAge();
  void askMore();
  void takeBrand(const CarBrandChoice& choice);
  void takeAge(const CarAgeChoice& choice);
  void reload() { collectCarList_->setFilter(query_); }

  CollectCarQuery query_;
  YearPlaces savedYears_;
  const std::shared_ptr<CarBrandChoice> brandMarks_ = std::make_shared<CarBrandChoice>();
  std::shared_ptr<CollectCarFilterItem> localItem_, brandItem_, agelimitItem_, moreItem_;
  std::shared_ptr<FilterSheet> cityPanel_, agePanel_, morePanel_;  // each is created when it is first opened
  std::shared_ptr<PagedList<CollectCarListItemRenderer, CollectCarQuery>> collectCarList_;
};

}  // namespace velmora
