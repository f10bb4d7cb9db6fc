#pragma once

#include "car/parts/ImageGroup.h"
#include "car/parts/TagLabel.h"
#include "car/sourcing/list/CollectCars.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"

namespace velmora {

// A car in the list: its picture, and beside it the title, the price and its facts.
class CollectCarListItemRenderer : public Pressable<RecordRow<CollectCarListItemVO>> {
 public:
  CollectCarListItemRenderer();
  static QString idOf(const CollectCarListItemVO& car) { return car.infoid; }

 private:
  void show(const CollectCarListItemVO& car) override;
  void drawBackground(double width, double height) override;
  std::shared_ptr<HGroup> addLine(double middle);

  std::shared_ptr<ImageGroup> picture_;
  std::shared_ptr<BitmapImage> sellerKind_;
  std::shared_ptr<Label> title_, price_, facts_, time_;
  std::shared_ptr<TagLabel> priceChanged_;
};

}  // namespace velmora
