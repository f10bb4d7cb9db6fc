#pragma once

#include "ui/component/Group.h"

namespace velmora {

// Lays the picture that explains lists of posts over the screen, unless the merchant has once tapped it away, here or
// on the list of another trade.
void showListGuideIfDue(Group& screen);

}  // namespace velmora
