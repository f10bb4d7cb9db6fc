#pragma once

#include "car/CarPosts.h"
#include "car/posts/CarListKinds.h"
#include "screens/batch/TickableRow.h"

namespace velmora {

// A row with one of the dealer's cars: title, price, colour, registration, mileage, date, badge and visits.
class MyPostListItemRenderer : public TickableRow {
 public:
  using Record = MyPostListDataVo;

  explicit MyPostListItemRenderer(CarListKind::Badge badge = CarListKind::WHILE_PUSHED,
                                  std::shared_ptr<const BatchSelection> selection = std::make_shared<BatchSelection>());

  static QString idOf(const MyPostListDataVo& car) { return car.postID; }

 private:
  void fill() override;
  void showBadge(const MyPostListDataVo& car);

  const CarListKind::Badge badge_;
  std::shared_ptr<Label> price_, carInfo_, time_, visits_;
  std::shared_ptr<RowTag> tag_;
};

}  // namespace velmora
