#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// Takes the SMS code that a click promotion was refused for, and lets the operation that waits for it run again. It
// asks no server, so it works without a line too.
class PhoneVerificationView : public SettingsScreen {
 public:
  PhoneVerificationView();

 private:
  void submit();

  std::shared_ptr<TextInput> textInput_Verification;
};

}  // namespace velmora
