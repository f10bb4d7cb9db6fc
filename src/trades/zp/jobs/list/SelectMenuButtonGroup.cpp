#include "zp/jobs/list/SelectMenuButtonGroup.h"

namespace velmora {
namespace {

constexpr double MENU_VEIL_ALPHA = 0.4;
constexpr QRgb MENU_BAR_LINE = 0xE5E1DE;

}  // namespace

SelectMenuButtonGroup::SelectMenuButtonGroup() {
  for (Element* const part : std::initializer_list<Element*>{this, popList.get()}) {
    part->setPercentWidth(100);
    part->setPercentHeight(100);
  }
  menuGroup->setPercentWidth(100);
  menuGroup->setHeight(menuHeight);
  menuGroup->setPaddingBottom(1);
  menuGroup->setGap(1);

  popListGroup->setBackgroundColor(0x000000);
  popListGroup->setBackgroundAlpha(MENU_VEIL_ALPHA);
  popListGroup->setPercentWidth(100);
  popListGroup->setTop(menuHeight);
  popListGroup->setBottom(0);
  popListGroup->addEventListener(TouchEvent::CLICK, [this](EventObject&) { open(nullptr); });
  popList->onChoice = [this](const auto& choice) { choose(*choice); };
  open(nullptr);
}

void SelectMenuButtonGroup::addMenu(const ZPSelectMenuButtonVO& described) {
  menuGroup->setBackgroundColor(MENU_BAR_LINE);  // it shows between the buttons
  const SelectMenuButton* const menu =
      &menuArray.emplace_back(SelectMenuButton{described, menuGroup->add<FilterButton>()});
  menu->button->setPercentWidth(100);
  menu->button->setPercentHeight(100);
  menu->button->setLabel(menu->showName);
  menu->button->addEventListener(TouchEvent::CLICK,
                                 [this, menu](EventObject&) { open(menu == currentMenu ? nullptr : menu); });
}

void SelectMenuButtonGroup::reset() {
  open(nullptr);
  for (const SelectMenuButton& menu : menuArray) menu.button->setLabel(menu.showName);
}

void SelectMenuButtonGroup::open(const SelectMenuButton* menu) {
  currentMenu = menu;
  for (const SelectMenuButton& each : menuArray) each.button->setSelected(&each == menu);
  popListGroup->setVisible(menu);
  if (!menu) return;
  Choices choices;
  for (const JobFilterOption& option : menu->dataArray)
    choices.push_back(std::make_shared<Choice>(option.selectname, QString::number(option.selectid)));
  popList->setChoices(choices);
}

void SelectMenuButtonGroup::choose(const Choice& choice) {
  if (!currentMenu) return;
  const SelectMenuButton& menu = *currentMenu;
  open(nullptr);
  menu.button->setLabel(choice.text == "不限" ? menu.label : choice.text);
  menu.chosen(choice.value.toInt());
}

}  // namespace velmora
