#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// The screen on which the merchant enters a code from an SMS. It opens when the site demands such a code before it
// changes a click promotion, which is paid per click. After the input, the promotion's screen sends the change again.
class PhoneVerificationView : public SettingsScreen {
 public:
  PhoneVerificationView();

 private:
  void submit();

  std::shared_ptr<TextInput> textInput_Verification;
};

}  // namespace velmora
