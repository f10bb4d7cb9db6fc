#pragma once

#include <functional>

namespace velmora {

// For what counts as told from then on: runs once the merchant has had the time to read it, and all that passes by
// with it, and never while the app is away. Should the app end before, he is told again.
void onceRead(std::function<void()> note);

}  // namespace velmora
