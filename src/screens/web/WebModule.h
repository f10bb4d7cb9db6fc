#pragma once

#include <memory>

#include "screens/web/WebEngine.h"

namespace velmora {

// Creates an engine for web pages; returns null if the engine's library is missing. The first call loads that library.
// That takes too long to do it at each start of the app.
std::unique_ptr<WebEngine> engineOfWebModule();

}  // namespace velmora
