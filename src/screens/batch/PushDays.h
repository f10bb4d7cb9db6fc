#pragma once

#include <functional>

namespace velmora {

// Asks on a sheet for how many days posts are to be pushed. "取消" and a tap beside it tell nothing.
void choosePushDays(std::function<void(int days)> chosen);

}  // namespace velmora
