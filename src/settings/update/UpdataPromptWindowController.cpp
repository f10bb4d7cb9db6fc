#include "settings/update/UpdataPromptWindowController.h"

#include "runtime/Clock.h"
#include "ui/alerts/AlertView.h"

namespace velmora {

void UpdataPromptWindowController::showUpdataPromptWindow(const QString& text, const std::function<void()>& onConfirm,
                                                          const std::function<void()>& onCancel) {
  const auto outcome = std::make_shared<std::function<void()>>(onCancel);
  const auto alert = AlertView::ask("升级提示\n" + text, [outcome, onConfirm] { *outcome = onConfirm; });
  // `outcome` holds onCancel at first. The confirm button replaces it by onConfirm, but the alert sends REMOVED before
  // that. So call `outcome` a moment after REMOVED.
  alert->addEventListener(Element::REMOVED, [outcome](EventObject&) {
    callLater(0, [outcome] {
      if (*outcome) (*outcome)();
    });
  });
}

}  // namespace velmora
