#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans with which the forms of all trades look up categories, templates, localities and fields.
struct DictionaryConfig : Configuration {
  DictionaryConfig();
};

}  // namespace velmora
