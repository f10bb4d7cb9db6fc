/*
 * Ties SHOW_VERIFICATION_VIEW to a general ScreenOpener, so that the screen for the SMS code opens
 * without its own controller.
 */
#include "events/VerificationEvent.h"
#include "screens/ScreenOpener.h"
#include "settings/SettingsConfig.h"
#include "settings/verification/PhoneVerificationView.h"

namespace velmora {

void SettingsConfig::declareVerification() {
  bean<ScreenOpener>("phoneVerificationControl")
      .on(VerificationEvent::SHOW_VERIFICATION_VIEW, &ScreenOpener::openOnce<PhoneVerificationView>);
}

}  // namespace velmora
