#pragma once

namespace velmora {

// Registers the document of each module: its beans, their collaborators, what they listen to, and its tab screens. An
// event that no document takes is not delivered.
void registerModules();

}  // namespace velmora
