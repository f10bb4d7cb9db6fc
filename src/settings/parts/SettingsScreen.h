#pragma once

#include "screens/ColumnScreen.h"
#include "settings/parts/SettingRow.h"
#include "ui/component/TextInput.h"

namespace velmora {

class SettingsScreen : public ColumnScreen {
 protected:
  using ColumnScreen::ColumnScreen;

  // Adds a row with a caption and a text field that opens the keyboard for numbers.
  static std::shared_ptr<TextInput> addNumberField(VGroup& section, const QString& caption, const QString& prompt);
};

}  // namespace velmora
