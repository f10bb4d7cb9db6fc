#pragma once

#include "localserver/World.h"

namespace localserver {

// What the merchant's desk shows: memberships and counts ("vip"), his figures and the team's notice of
// the day ("statis"). They stand with the merchant, where they can be changed at any time.
class DeskServices {
 public:
  explicit DeskServices(World& world);
};

}  // namespace localserver
