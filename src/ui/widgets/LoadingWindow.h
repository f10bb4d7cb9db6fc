#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/alerts/AlertPanel.h"

namespace velmora {

// A busy dialog with a prompt and a button. It sends IMPromptWindowEvent::CLOSE when the button is tapped, and when it
// leaves the pop-up layer; closing the layer is up to its owner.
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
