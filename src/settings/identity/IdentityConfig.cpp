#include "settings/SettingsConfig.h"
#include "settings/SettingsPages.h"
#include "settings/identity/Identities.h"
#include "settings/identity/IdentitySelectView.h"

namespace velmora {

void SettingsConfig::declareIdentity() {
  bean<IdentityModel>("identityModel")
      .with(&IdentityModel::userInfo, "userInfo")
      .on(IdentityEvent::SWITCH_IDENTITY, &IdentityModel::switchTo);
  bean<ScreenController>("identitySelectViewController")
      .with(&ScreenController::model, "identityModel")
      .on(IMEvent::SHOW_SETTINGVIEW_IDENTITYSELECT, &ScreenController::open<IdentitySelectView>);
}

}  // namespace velmora
