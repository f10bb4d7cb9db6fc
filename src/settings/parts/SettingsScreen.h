#pragma once

#include "screens/Screen.h"
#include "settings/parts/SettingRow.h"
#include "ui/component/TextInput.h"

namespace velmora {

// A screen that is one scrolling column on grey ground: sections of white rows, and texts and buttons between them.
class SettingsScreen : public Screen {
 protected:
  explicit SettingsScreen(const QString& title, Place place = STACK);

  // Its rows are parted by hair lines.
  std::shared_ptr<VGroup> addSection();
  // A row for digits.
  static std::shared_ptr<TextInput> addNumberField(VGroup& section, const QString& caption, const QString& prompt);
  std::shared_ptr<Button> addButton(const Style& style, const QString& caption, std::function<void()> tapped);
  // As wide as the column, less its margins.
  template <class Widget, class... Given>
  std::shared_ptr<Widget> addInset(const Given&... given) {
    const auto holder = column->add<Group>();
    holder->setPercentWidth(100);
    const auto widget = holder->add<Widget>(given...);
    widget->setLeft(SettingRow::MARGIN);
    widget->setRight(SettingRow::MARGIN);
    return widget;
  }

  const std::shared_ptr<VGroup> column = std::make_shared<VGroup>();
};

}  // namespace velmora
