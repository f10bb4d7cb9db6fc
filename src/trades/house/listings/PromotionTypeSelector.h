#pragma once

#include "house/listings/ListingKinds.h"

namespace velmora {

// Offers the kinds of promotion in a pop-up that hangs so far from the top. A tap beside them tells nothing.
void startShowPromotionTypeSelection(const ListingKind& current, double top,
                                     std::function<void(const ListingKind&)> chosen);

}  // namespace velmora
