#pragma once

#include "screens/Pressable.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Where the device was found last; nothing while its city is unknown. District and business area may have no name.
std::optional<ZPWorkAreaVo> locatedPlace();

// The row above a list of places that offers that one.
class LocatedPlaceRow : public Pressable<Group> {
 public:
  static constexpr double HEIGHT = 100;

  LocatedPlaceRow(const QString& caption, const QString& place);

 protected:
  void drawBackground(double, double) override { drawGround(TINTED, 0); }
};

}  // namespace velmora
