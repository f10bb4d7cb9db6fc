#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the settings tab, and of what every trade asks of it: updates, sharing, the code by SMS.
class SettingsConfig : public Configuration {
 public:
  SettingsConfig();

 private:
  // Each stands in the folder of its feature.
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
