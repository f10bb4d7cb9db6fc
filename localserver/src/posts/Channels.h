#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

// Returns the number by which the bidding service names the channel of a category: 8 for both kinds of rent.
QString shortChannelWith(quint32 category);

// Accept only a channel of the merchant's membership. Each category of the membership is a channel, but the two
// categories of rent are one channel, "8|10".
Judge channelOfHis();
Judge shortChannelOfHis();
// Accept only the channel of the listing whose id is in the call's field `field`. If the merchant has no such listing,
// accept any value.
Judge channelOfPost(const QString& field);
Judge shortChannelOfPost(const QString& field);

}  // namespace localserver
