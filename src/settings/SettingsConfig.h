#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans of the settings tab, and of features that other modules use: updates, sharing, and SMS codes.
class SettingsConfig : public Configuration {
 public:
  SettingsConfig();

 private:
  // Each of these functions is defined in the folder of its feature.
  void declareTab();
  void declareIdentity();
  void declareReminders();
  void declareFastReplies();
  void declareAbout();
  void declareUpdate();
  void declareVerification();
  void declareSharing();
  void declareInvitations();
};

}  // namespace velmora
