#include "app/Modules.h"

#include "chat/ChatStartConfig.h"
#include "shell/VelmoraBaseConfig.h"

namespace velmora {

void registerModules() {
  VelmoraBaseConfig().init();
  ChatStartConfig().init();
}

}  // namespace velmora
