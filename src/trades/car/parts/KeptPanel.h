#pragma once

#include "ui/core/PopUpManager.h"

namespace velmora {

// Slides in a panel from the bottom of the screen. The owner can keep the panel and show it again later. The panel gets
// a new window each time, because PopUpManager::showWindow() wants a new component for each call.
inline void showKeptPanel(Group& panel, bool closeOnBackgroundClick) {
  const auto window = std::make_shared<Group>();
  window->setPercentWidth(panel.percentWidth());
  window->setPercentHeight(panel.percentHeight());
  window->addElement(std::static_pointer_cast<Element>(panel.shared_from_this()));
  PopUpManager::getInstance().showWindow(window, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN,
                                         closeOnBackgroundClick);
}

}  // namespace velmora
