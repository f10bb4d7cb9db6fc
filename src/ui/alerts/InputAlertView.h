#pragma once

#include "ui/alerts/AlertPanel.h"
#include "ui/component/Button.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// A dialog in which the user types a text. Create a new one for each question, call initElement(), and show it with
// PopUpManager. A tap on a button closes all pop-ups, and then calls the function that initElement() was given for this
// button.
class InputAlertView : public AlertPanel {
 public:
  InputAlertView() : InputAlertView(540, 240) {}

  // `onOk` gets the text as it was typed, even if it is empty. `onCancel` is called for the cancel button only: the
  // back key closes the dialog without a call.
  void initElement(const QString& title, std::function<void(const QString& text)> onOk,
                   std::function<void()> onCancel = {});

  const std::shared_ptr<Label> titleLabel;
  const std::shared_ptr<IMTextArea> content;
  const std::shared_ptr<Button> okButton, cancelButton;
  const std::shared_ptr<Group> total;  // the whole visible dialog; moves up for the soft keyboard

 protected:
  InputAlertView(double width, double height);
  void createChildren() override;
  void creationComplete() override;
  void drawBackground(double, double) override {}  // the child `total` draws the panel

  std::shared_ptr<VGroup> column;  // the title and the text area; more may be put between them

 private:
  void onOkClick(EventObject&);
  void onCancelClick(EventObject&);
  void onKeyboardOpen(EventObject&);
  void moveTotal(double y);

  std::function<void(const QString&)> onOk_;
  std::function<void()> onCancel_;
  Tween motion_;
};

// An InputAlertView for longer texts, with a prompt above the text area.
class DIYAlertView : public InputAlertView {
 public:
  DIYAlertView();

  QString promptInfo = "自我介绍:";  // set it before the alert is shown

 protected:
  void createChildren() override;
};

}  // namespace velmora
