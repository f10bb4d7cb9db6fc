/*
 * Builds a settings row from a caption at the left margin and a horizontal group at the right
 * margin, into which the row's owner puts its own elements.
 */
#include "settings/parts/SettingRow.h"

#include "settings/parts/SettingsStyles.h"

namespace velmora {
namespace {

constexpr double END_GAP = 16;

}  // namespace

SettingRow::SettingRow(const QString& caption, std::function<void()> tapped)
    : PressableStripe(HEIGHT, std::move(tapped)), end(add<HGroup>()) {
  const auto label = add<Label>(views::SettingLabelStyle, caption);
  label->setMiddleLeft(MARGIN);
  end->setMiddleRight(MARGIN);
  end->setGap(END_GAP);
  end->setVerticalAlign(BoxLayout::MIDDLE);
}

}  // namespace velmora
