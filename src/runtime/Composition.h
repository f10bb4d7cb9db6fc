#pragma once

#include <functional>

namespace velmora {

// Replaces the letters that the user is composing by the input method's first suggestion, as the space bar does: "zhou
// liu" becomes "周六". QInputMethod::commit() would keep the letters.
// Waits until `composing` returns false, but at most 300 ms. Other events are handled meanwhile, but touches and keys
// only afterwards.
void chooseFirstCandidate(const std::function<bool()>& composing);

}  // namespace velmora
