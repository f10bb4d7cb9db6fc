#pragma once

#include "services/calls/LineCalls.h"

namespace velmora {

// What the merchant can spend, cash and gifts together. An answer without a figure is a failure, never 0; so is the
// negative one that stands for "paid publishing is not open to him".
void getAccountBalance(LineCalls& line, const Reply<Money>& reply);

}  // namespace velmora
