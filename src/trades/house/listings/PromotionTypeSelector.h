#pragma once

#include "house/listings/ListingKinds.h"

namespace velmora {

// Lets the merchant choose a kind of promotion in a pop-up, which begins `top` below the top of the screen. If they
// close it without a choice, `chosen` is not called.
void startShowPromotionTypeSelection(const ListingKind& current, double top,
                                     std::function<void(const ListingKind&)> chosen);

}  // namespace velmora
