/*
 * Listens to the application's key presses and builds a new sheet for each press of the menu key.
 */
#include "ui/widgets/MenuExitSheet.h"

#include "mvc/Framework.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {

MenuExitSheet::MenuExitSheet(Stage& application) {
  application.addEventListener(KeyEvent::KEY_DOWN, listener(this, &MenuExitSheet::onKey));
}

void MenuExitSheet::onKey(KeyEvent& event) {
  if (event.key != KeyEvent::MENU) return;
  event.preventDefault();
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->addOptional(
      "退出OrvaneVelmora", views::OptionButtonStyle,
      [](const OptionButtonData&) { Framework::getInstance().broadcast(IMEvent::CLOSE_APP_ACTION); }, 0,
      OptionButtonData::TASK);
  // This must come before show(), as it would otherwise close the new sheet as well. It also means
  // that a second press replaces the open sheet.
  PopUpManager::getInstance().cleanPool();
  sheet->show(PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, true);
}

}  // namespace velmora
