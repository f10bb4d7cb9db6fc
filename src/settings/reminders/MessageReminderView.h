#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// The switches for how notifications announce themselves. A tap on a row toggles its switch, and stores that at once.
class MessageReminderView : public SettingsScreen {
 public:
  MessageReminderView();
};

}  // namespace velmora
