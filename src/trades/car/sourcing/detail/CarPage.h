#pragma once

#include "car/sourcing/detail/OfferedCar.h"
#include "ui/component/Group.h"

namespace velmora {

// What is known of a car, from its photos down to the seller's own words.
class CarPage : public VGroup {
 public:
  // The two ways to its history.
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
