#pragma once

#include "screens/Pressable.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Returns the device's last location; nullopt if its city is unknown. District and business area may have no name. The
// street address is always empty: use a WorkPlaceFinder to get it.
std::optional<ZPWorkAreaVo> locatedPlace();

// Offers the device's location, in a row above a list of places.
class LocatedPlaceRow : public Pressable<Group> {
 public:
  static constexpr double HEIGHT = 100;

  LocatedPlaceRow(const QString& caption, const QString& place);

 protected:
  void drawBackground(double, double) override { drawGround(TINTED, 0); }
};

}  // namespace velmora
