#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of what the forms of all trades look up.
struct DictionaryConfig : Configuration {
  DictionaryConfig();
};

}  // namespace velmora
