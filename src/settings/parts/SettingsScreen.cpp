#include "settings/parts/SettingsScreen.h"

#include "runtime/Scroller.h"
#include "settings/parts/SettingsStyles.h"

namespace velmora {
namespace {

constexpr double COLUMN_GAP = 24, BUTTON_HEIGHT = 88, FIELD_LEFT = 260;

}  // namespace

SettingsScreen::SettingsScreen(const QString& title, Place place) : Screen(title, place) {
  setBackgroundColor(0xF5F2F0);
  column->setGap(COLUMN_GAP);
  column->setPaddingTop(COLUMN_GAP);
  column->setPaddingBottom(COLUMN_GAP);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(column);
}

std::shared_ptr<VGroup> SettingsScreen::addSection() {
  const auto section = column->add<VGroup>();
  section->setPercentWidth(100);
  section->setBackgroundColor(0xE5E1DE);
  section->setGap(1);
  return section;
}

std::shared_ptr<TextInput> SettingsScreen::addNumberField(VGroup& section, const QString& caption,
                                                          const QString& prompt) {
  const auto row = section.add<Group>();
  row->setPercentWidth(100);
  row->setHeight(SettingRow::HEIGHT);
  row->setBackgroundColor(0xFFFFFF);
  const auto label = row->add<Label>(views::SettingLabelStyle, caption);
  label->setLeft(SettingRow::MARGIN);
  label->setVerticalCenter(0);
  const auto input = row->add<TextInput>(views::SettingInputStyle, prompt);
  input->setLeft(FIELD_LEFT);
  input->setRight(SettingRow::MARGIN);
  input->setPercentHeight(100);
  input->setSoftKeyboardType("number");
  return input;
}

std::shared_ptr<Button> SettingsScreen::addButton(const Style& style, const QString& caption,
                                                  std::function<void()> tapped) {
  const auto button = addInset<Button>(style, caption);
  button->setHeight(BUTTON_HEIGHT);
  button->fixLabelLength = true;
  button->addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
  return button;
}

}  // namespace velmora
