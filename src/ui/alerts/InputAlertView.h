#pragma once

#include "ui/alerts/AlertPanel.h"
#include "ui/component/Button.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// Asks for one piece of free text: a title, a text area, and an OK and a cancel button. Make one for each question and
// show it with PopUpManager. He can type at once. It closes every pop-up before a function runs, and rises above the
// soft keyboard.
class InputAlertView : public AlertPanel {
 public:
  InputAlertView() : InputAlertView(540, 240) {}

  // The text is given as it was typed, an empty one too.
  void initElement(const QString& title, std::function<void(const QString& text)> onOk,
                   std::function<void()> onCancel = {});

  const std::shared_ptr<Label> titleLabel;
  const std::shared_ptr<IMTextArea> content;
  const std::shared_ptr<Button> okButton, cancelButton;
  const std::shared_ptr<Group> total;  // all of it; this moves when the keyboard opens

 protected:
  InputAlertView(double width, double height);
  void createChildren() override;
  void creationComplete() override;
  void drawBackground(double, double) override {}  // total draws itself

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

// The same for longer texts, with a prompt above the text area.
class DIYAlertView : public InputAlertView {
 public:
  DIYAlertView();

  QString promptInfo = "自我介绍:";  // set it before the alert is shown

 protected:
  void createChildren() override;
};

}  // namespace velmora
