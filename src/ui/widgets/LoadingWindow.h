#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/alerts/AlertPanel.h"

namespace velmora {

// A dialog that says that something is under way, with a cancel button. It sends IMPromptWindowEvent::CLOSE when the
// button is tapped, and again when the dialog is removed. Call its removeFromParent() each time: the second call has no
// effect.
class LoadingWindow : public AlertPanel {
 public:
  explicit LoadingWindow(const QString& promptText = {});

  const QString& promptText() const { return loadingLabel->text(); }
  void setPromptText(const QString& text) { loadingLabel->setText(text); }

  const std::shared_ptr<Label> loadingLabel;
  const std::shared_ptr<Button> okBtn;

 protected:
  void createChildren() override;

 private:
  void onTouchDown(EventObject& event) { event.stopPropagation(); }
  void reportClose(EventObject&);
};

}  // namespace velmora
