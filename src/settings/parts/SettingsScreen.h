#pragma once

#include "screens/ColumnScreen.h"
#include "settings/parts/SettingRow.h"
#include "ui/component/TextInput.h"

namespace velmora {

// The base of the settings' screens.
class SettingsScreen : public ColumnScreen {
 protected:
  using ColumnScreen::ColumnScreen;

  // A row for digits.
  static std::shared_ptr<TextInput> addNumberField(VGroup& section, const QString& caption, const QString& prompt);
};

}  // namespace velmora
