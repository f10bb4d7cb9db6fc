#pragma once

#include "ui/alerts/AlertPanel.h"
#include "ui/imcomponents/IMList.h"

namespace velmora {

// The user's choice: for how many days a post is pushed, which means shown in the site's lists.
struct PushTimeChoice {
  std::any data;
  int pushtime = 0;
  QString userSelectBtn = "okBtn";
};

// A dialog that asks for how many days a post is pushed. It sends IMPromptWindowEvent::CLOSE with a PushTimeChoice, or
// without data if the user cancels. Then remove the dialog, and ignore the further CLOSE that it sends on its removal.
// No screen uses it yet.
class ConfirmPushTime : public AlertPanel {
 public:
  ConfirmPushTime();

  std::any data;  // the caller's item, handed back with the choice

  const std::shared_ptr<Label> titleLabel;
  const std::shared_ptr<IMList> pushTimeLst;
  const std::shared_ptr<Button> cancelBtn;

 protected:
  void createChildren() override;
  void drawBackground(double width, double height) override;

 private:
  void onChoice(IndexChangeEvent& event);
  void reportClose(EventObject&);
};

}  // namespace velmora
