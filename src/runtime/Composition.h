#pragma once

#include <functional>

namespace velmora {

// Has the input method turn what it is composing into its first choice, as the space bar does: "zhou liu" becomes
// "周六". Qt's own commit would take the letters as they stand. It returns once `composing` no longer holds, or the
// input method has had its time; meanwhile the user's input waits.
void chooseFirstCandidate(const std::function<bool()>& composing);

}  // namespace velmora
