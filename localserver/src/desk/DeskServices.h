#pragma once

#include "localserver/World.h"

namespace localserver {

// Serves what the desk, the merchant's first tab, shows: memberships and counts ("vip"). Also serves the notice of the
// day ("statis"). Tests can change the memberships and counts in the merchant's Person.
class DeskServices {
 public:
  explicit DeskServices(World& world);
};

}  // namespace localserver
