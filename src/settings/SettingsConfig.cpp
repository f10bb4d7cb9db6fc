#include "settings/SettingsConfig.h"

namespace velmora {

SettingsConfig::SettingsConfig() {
}

}  // namespace velmora
