#pragma once

#include <functional>

namespace velmora {

// For a text that is shown only once: call it right after showing the text. It calls `note` when the user has had time
// to read the text. Let `note` store that the text was shown. If the app ends before that, the text is shown again.
void onceRead(std::function<void()> note);

}  // namespace velmora
