#pragma once

#include <memory>

#include "screens/web/WebEngine.h"

namespace velmora {

// An engine of the module that lies beside the program; null when there is none. The first call loads the module: it is
// too heavy to be paid for at every start.
std::unique_ptr<WebEngine> engineOfWebModule();

}  // namespace velmora
