#pragma once

#include <functional>

namespace velmora {

// Runs `work`, and calls `look` before each call in this thread that flushes, truncates, renames, links or deletes a
// file, or creates or deletes a folder. `look` then finds the disk as if the app had been killed now.
void lookAtEachStep(const std::function<void()>& work, const std::function<void()>& look);

}  // namespace velmora
