#pragma once

#include "ui/core/PopUpManager.h"

namespace velmora {

// Lets a panel rise from the bottom that its owner keeps between openings. The pop-up layer wants a new window each
// time, so the panel rides in one that is as large as itself and ends with this opening.
inline void showKeptPanel(Group& panel, bool closeOnBackgroundClick) {
  const auto window = std::make_shared<Group>();
  window->setPercentWidth(panel.percentWidth());
  window->setPercentHeight(panel.percentHeight());
  window->addElement(std::static_pointer_cast<Element>(panel.shared_from_this()));
  PopUpManager::getInstance().showWindow(window, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN,
                                         closeOnBackgroundClick);
}

}  // namespace velmora
