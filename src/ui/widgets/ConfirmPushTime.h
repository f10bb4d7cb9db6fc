#pragma once

#include "ui/alerts/AlertPanel.h"
#include "ui/imcomponents/IMList.h"

namespace velmora {

// What the user chose: for how many days the caller's item is pushed.
struct PushTimeChoice {
  std::any data;
  int pushtime = 0;
  QString userSelectBtn = "okBtn";
};

// Asks for how long something is pushed: 1, 2, 3, 5 or 7 days. It sends IMPromptWindowEvent::CLOSE with a
// PushTimeChoice as soon as one is chosen; without data when it is cancelled, and when it leaves the pop-up layer. Act
// on data only, and close the layer then. No screen uses it yet.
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
