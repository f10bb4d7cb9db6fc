#pragma once

#include "model/UserInfo.h"

namespace velmora {

// Shown for a new customer until the name has arrived.
inline constexpr char NAMELESS[] = "陌生人";

// Returns the name that the whole app shows for a customer: the contact's name, else `called`, else the name in the
// cached profile. NAMELESS and the uid do not count as names: one of them is returned only if no name is known.
QString customerName(const UserInfo& user, const QString& uid, const QString& called = {});

}  // namespace velmora
