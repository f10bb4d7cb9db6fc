#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

// The category by which the bidding service knows a channel: 8 for both kinds of rent.
QString shortChannelWith(quint32 category);

// Members manage their listings by channel: a category of the membership, but the two of rent together are one, "8|10".
Judge channelOfHis();
Judge shortChannelOfHis();
// The channel of the listing that this field of the call names.
Judge channelOfPost(const QString& field);
Judge shortChannelOfPost(const QString& field);

}  // namespace localserver
