#pragma once

#include <functional>

namespace velmora::leaving {

// The merchant wants to go where no screen can stay: he is asked for each that holds something unsaved, from the top
// down, and then `go` runs. It has to take them away.
void ask(std::function<void()> go);
// The same, back to the first screen, where `then` runs.
void toFirstView(std::function<void()> then);
// They go in any case: what can be kept is kept.
void keepUnsaved();
// Of another merchant only the screen in front may stay, the login form.
void removeAllButTop();

}  // namespace velmora::leaving
