/*
 * Registers the update manager and the controller that opens the update prompt when
 * SHOW_UPDATE_PROMPT_WINDOW is sent.
 */
#include "settings/SettingsConfig.h"
#include "settings/SettingsPages.h"
#include "settings/update/SystemUpdateManagerV3x.h"
#include "settings/update/UpdataPromptWindowController.h"

namespace velmora {

void SettingsConfig::declareUpdate() {
  // GuideViewController gets its updateManager by this name.
  bean<SystemUpdateManagerV3x>("updateManager");
  bean<UpdataPromptWindowController>("updataPromptWindowController")
      .on(IMEvent::SHOW_UPDATE_PROMPT_WINDOW, &UpdataPromptWindowController::showUpdataPromptWindow);
}

}  // namespace velmora
