#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

// Asks a question about an update for whoever broadcasts one; nobody does yet. Exactly one of the two functions is
// called: a window that is closed by neither button counts as cancelled.
class UpdataPromptWindowController : public AbstractController {
 public:
  void showUpdataPromptWindow(const QString& text, const std::function<void()>& onConfirm,
                              const std::function<void()>& onCancel);
};

}  // namespace velmora
