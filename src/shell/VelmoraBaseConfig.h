#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans of the shell: session, contacts, login, main screen and side menu.
class VelmoraBaseConfig : public Configuration {
 public:
  VelmoraBaseConfig();
};

}  // namespace velmora
