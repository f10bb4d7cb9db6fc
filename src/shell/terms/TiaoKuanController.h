/*
 * Pushes the terms screen, with the side menu kept covered, unless the navigator already has one,
 * so repeated calls do not stack it.
 */
#pragma once

#include "shell/terms/TiaoKuanWindow.h"
#include "ui/component/IMController.h"

namespace velmora {

// Opens the terms of service.
class TiaoKuanController : public IMController {
 public:
  void showTiaoKuanView() {
    if (navigator().getViewByClass<TiaoKuanWindow>()) return;
    const auto view = std::make_shared<TiaoKuanWindow>();
    navigator().pushView(view);
    view->setCanShowMainMenu(false);
  }
};

}  // namespace velmora
