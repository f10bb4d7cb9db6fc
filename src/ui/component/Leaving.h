#pragma once

#include <functional>

namespace velmora::leaving {

// The merchant wants to go where no screen can stay: he is asked for each that holds something unsaved, from the top
// down, and then `go` runs. It has to take them away.
void ask(std::function<void()> go);
// The same, back to the first screen, where `then` runs.
void toFirstView(std::function<void()> then);
// Nobody can be asked: what can be kept is kept. Tells whether that was all.
bool keepUnsaved();
// Of another merchant only the screen in front may stay, the login form.
void removeAllButTop();

}  // namespace velmora::leaving
