#pragma once

#include "services/calls/LineCalls.h"

namespace velmora {

// Reads the merchant's balance, in cash and gifts together. It is below 0 if the merchant owes money, and nullopt if
// paid publishing is not open to them. An unknown balance is a failure, not 0. Before a purchase, pass
// LineCalls::ANSWER_MS as `timeOut`: by default, the answer may take 30 seconds.
void getAccountBalance(LineCalls& line, const Reply<std::optional<Money>>& reply,
                       quint32 timeOut = ServerReqBase().timeOut);

}  // namespace velmora
