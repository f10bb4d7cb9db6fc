#pragma once

#include "services/calls/RelayCalls.h"

namespace velmora {

// These functions change a post that was published without a membership. Call them only in the definition of a Change:
// otherwise, a second tap could make the merchant pay twice. After a success or a refusal, the reply contains the
// site's own text, which may be empty.
void postRefresh(RelayCalls& relay, const QString& id, const Reply<QString>& reply);  // may cost the merchant money
inline constexpr char REFRESH_FEE[] = "每天可以免费刷新一条浏览量500以下的信息，再刷新每条将消费2元。";
void postDelete(RelayCalls& relay, const QString& id, const Reply<QString>& reply);

}  // namespace velmora
