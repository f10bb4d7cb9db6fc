#pragma once

#include "car/sourcing/detail/OfferedCar.h"
#include "ui/component/Group.h"

namespace velmora {

// The content of a car's detail screen, from the photos down to the seller's description.
class CarPage : public VGroup {
 public:
  // Called after taps on the two parts that lead to the car's history.
  struct Taps {
    std::function<void()> changedPrice, updates;
  };

  CarPage(const OfferedCar& car, const Taps& taps);

 private:
  std::shared_ptr<VGroup> addBlock();
  void addPhotos(const QStringList& addresses);
  void addHead(const OfferedCar& car, const std::function<void()>& tagTapped);
  void addUpdates(const OfferedCar& car, const std::function<void()>& tapped);
  void addFacts(const OfferedCar& car);
  void addDescription(const QString& words);
};

}  // namespace velmora
