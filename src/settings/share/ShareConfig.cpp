/*
 * Registers the share model and lets it handle the event that shares an item.
 */
#include "screens/share/ShareCom.h"
#include "settings/SettingsConfig.h"
#include "settings/share/ShareViewModel.h"

namespace velmora {

void SettingsConfig::declareSharing() {
  bean<ShareViewModel>("shareViewModel").on(IMEvent::SHARE_TO_APP, &ShareViewModel::shareInfo);
}

}  // namespace velmora
