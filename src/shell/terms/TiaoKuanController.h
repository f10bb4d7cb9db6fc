#pragma once

#include "shell/terms/TiaoKuanWindow.h"
#include "ui/component/IMController.h"

namespace velmora {

// Opens and closes the terms of service.
class TiaoKuanController : public IMController {
 public:
  void showTiaoKuanView() {
    if (navigator().getViewByClass<TiaoKuanWindow>()) return;
    const auto view = std::make_shared<TiaoKuanWindow>();
    view->headerBar->addEventListener(BackAbleHeaderBar::BACK, listener(this, &TiaoKuanController::onBack));
    navigator().pushView(view);
    view->setCanShowMainMenu(false);
  }

 private:
  void onBack(EventObject& event) {
    event.target()->removeEventListener(BackAbleHeaderBar::BACK, listener(this, &TiaoKuanController::onBack));
    if (const auto view = navigator().getViewByClass<TiaoKuanWindow>()) view->removeText();
    navigator().popView();
  }
};

}  // namespace velmora
