#pragma once

#include <functional>

namespace velmora {

// Opens a sheet that asks for how many days posts are to be pushed, which means shown in the site's lists. `chosen` is
// not called after "取消" (cancel). If closesOnTapBeside is true, a tap beside the sheet cancels, too.
void choosePushDays(std::function<void(int days)> chosen, bool closesOnTapBeside = true);

}  // namespace velmora
