#pragma once

#include <functional>
#include <optional>

namespace velmora {

// Asks on a sheet for how many days posts are to be pushed. "取消" tells nothing. Who is known to have no push left
// reads that instead, and it gives false.
bool choosePushDays(std::optional<int> pushesLeft, std::function<void(int days)> chosen, bool closesOnTapBeside = true);

}  // namespace velmora
