#pragma once

#include "services/calls/LineCalls.h"

namespace velmora {

// What the merchant can spend, cash and gifts together; below 0 when he owes. Nothing: paid publishing is not open to
// him. An answer without a figure is a failure, never 0. Who spends it right after names LineCalls::ANSWER_MS.
void getAccountBalance(LineCalls& line, const Reply<std::optional<Money>>& reply,
                       quint32 timeOut = ServerReqBase().timeOut);

}  // namespace velmora
