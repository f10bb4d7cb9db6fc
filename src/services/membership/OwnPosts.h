#pragma once

#include "services/calls/RelayCalls.h"

namespace velmora {

// What can be done to a post that no membership pays for, in every trade. Each answers the site's own words, which may
// be empty, and so may those of a refusal.
void postRefresh(RelayCalls& relay, const QString& id, const Reply<QString>& reply);  // may cost him something
void postDelete(RelayCalls& relay, const QString& id, const Reply<QString>& reply);

}  // namespace velmora
