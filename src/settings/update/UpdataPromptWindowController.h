#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

// Asks the merchant whether to update the app. Calls `onConfirm` if they confirm, otherwise `onCancel`, even if the
// question closes without a tap on a button. So far, no code asks this question.
class UpdataPromptWindowController : public AbstractController {
 public:
  void showUpdataPromptWindow(const QString& text, const std::function<void()>& onConfirm,
                              const std::function<void()>& onCancel);
};

}  // namespace velmora
