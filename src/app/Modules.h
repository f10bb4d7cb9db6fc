#pragma once

namespace velmora {

// Registers the beans of all modules, the events that they receive, and the screens of the tabs. Call it once, before
// the first broadcast.
void registerModules();

}  // namespace velmora
