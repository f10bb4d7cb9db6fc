#pragma once

#include <functional>

namespace velmora {

// Asks on a sheet for how many days posts are to be pushed. "取消" tells nothing.
void choosePushDays(std::function<void(int days)> chosen, bool closesOnTapBeside = true);

}  // namespace velmora
