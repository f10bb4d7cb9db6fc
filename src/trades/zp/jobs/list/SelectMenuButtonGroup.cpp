/*
 * Runs a bar of filter buttons, of which at most one has its list open. currentMenu is the shared
 * state: open() sets it, marks the button and requests the options, and a null menu closes the
 * list. A choice goes from popList to choose(), which closes the list, changes the caption and
 * then calls the menu's `chosen`.
 */
#include "zp/jobs/list/SelectMenuButtonGroup.h"

namespace velmora {
namespace {

constexpr double MENU_VEIL_ALPHA = 0.4;
constexpr QRgb MENU_BAR_LINE = 0xE5E1DE;

}  // namespace

SelectMenuButtonGroup::SelectMenuButtonGroup(double height) {
  fillParent();
  popList->fillParent();
  menuGroup->fillWidth(height);
  menuGroup->setPaddingBottom(1);
  menuGroup->setGap(1);

  popListGroup->setBackgroundColor(0x000000);
  popListGroup->setBackgroundAlpha(MENU_VEIL_ALPHA);
  // Starts below the bar, so that the buttons can still be tapped while a list is open.
  popListGroup->fillBetween(height, 0);
  popListGroup->addEventListener(TouchEvent::CLICK, [this](EventObject&) { close(); });
  popList->onChoice = [this](const auto& choice) { choose(*choice); };
  close();
}

FilterButton& SelectMenuButtonGroup::addMenu(const ZPSelectMenuButtonVO& described) {
  menuGroup->setBackgroundColor(MENU_BAR_LINE);  // visible as lines between the buttons
  // The listener and currentMenu keep this pointer. It stays valid when more menus are added
  // because std::list does not move its elements; a vector could.
  const SelectMenuButton* const menu =
      &menuArray.emplace_back(SelectMenuButton{described, menuGroup->add<FilterButton>()});
  menu->button->fillParent();
  menu->button->setLabel(menu->label);
  // A tap on the button of the open menu closes it.
  menu->button->addEventListener(TouchEvent::CLICK,
                                 [this, menu](EventObject&) { open(menu == currentMenu ? nullptr : menu); });
  return *menu->button;
}

void SelectMenuButtonGroup::reset(const ResumeOptions& options) {
  close();
  for (qsizetype at = 0; SelectMenuButton & menu : menuArray) {
    // Past the end of `options`, value() returns an empty option, which resets the menu to its own
    // label.
    const ResumeOption option = options.value(at++);
    menu.ticked = option.label.isEmpty() ? QString() : QString::number(option.id);
    menu.show(option);
  }
}

void SelectMenuButtonGroup::SelectMenuButton::show(const ResumeOption& option) const {
  button->setLabel(option.label.isEmpty() || option.label == ResumeOption::ANY ? label : option.label);
}

void SelectMenuButtonGroup::open(const SelectMenuButton* menu) {
  currentMenu = menu;
  for (const SelectMenuButton& each : menuArray) each.button->setSelected(&each == menu);
  popListGroup->setVisible(menu);
  if (!menu) return;
  // Removes the options of the menu that was open before, which would otherwise be shown until the
  // new ones arrive.
  popList->setChoices({});
  menu->load(bound([this, menu](const Outcome<ResumeOptions>& options) {
    // Drops an answer that arrives after the menu was closed or another was opened. After a
    // failure the list stays empty.
    if (!options || menu != currentMenu) return;
    Choices listAc;
    for (const ResumeOption& option : *options)
      listAc.push_back(std::make_shared<Choice>(option.label, QString::number(option.id)));
    popList->setChoices(listAc, menu->ticked);
  }));
}

void SelectMenuButtonGroup::choose(const Choice& choice) {
  if (!currentMenu) return;
  // Taken before close(), which sets currentMenu to null.
  const SelectMenuButton& menu = *currentMenu;
  const ResumeOption option{choice.value.toLongLong(), choice.text};
  close();
  menu.show(option);
  menu.chosen(option);
}

}  // namespace velmora
