#pragma once

#include "services/calls/RelayCalls.h"

namespace velmora {

// What can be done to a post that no membership pays for, in every trade. Each answers the site's own words, which may
// be empty, and so may those of a refusal.
void postRefresh(RelayCalls& relay, const QString& id, const Reply<QString>& reply);  // may cost him something
inline constexpr char REFRESH_FEE[] = "每天可以免费刷新一条浏览量500以下的信息，再刷新每条将消费2元。";
void postDelete(RelayCalls& relay, const QString& id, const Reply<QString>& reply);

}  // namespace velmora
