#pragma once

#include <functional>

namespace velmora {

// Does the work, and looks before each of its calls that changes a folder or ends a piece of writing: what is on the
// disk then is what a kill would leave.
void lookAtEachStep(const std::function<void()>& work, const std::function<void()>& look);

}  // namespace velmora
