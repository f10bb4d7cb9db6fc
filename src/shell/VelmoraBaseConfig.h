#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the shell: session, contacts, login, main screen and side menu.
class VelmoraBaseConfig : public Configuration {
 public:
  VelmoraBaseConfig();
};

}  // namespace velmora
