/*
 * Builds a white row, as high as a SettingRow, with a caption on the left and a text field filling
 * the rest, for settings that are typed as numbers.
 */
#include "settings/parts/SettingsScreen.h"

#include "settings/parts/SettingsStyles.h"

namespace velmora {
namespace {

constexpr double FIELD_LEFT = 260;

}  // namespace

std::shared_ptr<TextInput> SettingsScreen::addNumberField(VGroup& section, const QString& caption,
                                                          const QString& prompt) {
  const auto row = section.add<Group>();
  row->fillWidth(SettingRow::HEIGHT);
  row->setBackgroundColor(0xFFFFFF);
  const auto label = row->add<Label>(views::SettingLabelStyle, caption);
  label->setMiddleLeft(SettingRow::MARGIN);
  const auto input = row->add<TextInput>(views::SettingInputStyle, prompt);
  // The field's left edge is fixed, not measured from the caption, so the fields of several rows
  // line up.
  input->setLeft(FIELD_LEFT);
  input->setRight(SettingRow::MARGIN);
  input->setPercentHeight(100);
  input->setSoftKeyboardType("number");
  return input;
}

}  // namespace velmora
