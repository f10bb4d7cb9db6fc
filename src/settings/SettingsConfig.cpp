#include "settings/SettingsConfig.h"

namespace velmora {

SettingsConfig::SettingsConfig() {
  declareTab();
  declareIdentity();
  declareReminders();
  declareFastReplies();
  declareAbout();
  declareUpdate();
  declareVerification();
  declareSharing();
  declareInvitations();
}

}  // namespace velmora
