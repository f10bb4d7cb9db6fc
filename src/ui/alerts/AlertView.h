#pragma once

#include "ui/alerts/AlertPanel.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// One button of an alert. Its functions are called in order after the alert has closed. Without functions, a tap only
// closes the alert.
struct AlertButtonVO {
  QString buttonTxt;
  std::vector<std::function<void()>> backFuns = {};
};

// A message with up to three buttons:
//
//   AlertView::say("该照片已选择");
//   AlertView::ask("确定要删除这条房源吗？", bound([this] { remove(); }));
//   AlertView::ask("要继续编辑吗？", {{"放弃", {bound([this] { forget(); })}}, {"继续编辑"}});
//
// A tap on a button closes the alert, and then calls the button's functions. If the alert closes in another way, for
// example by the back key, no function is called. Whenever it closes, it sends Element::REMOVED, and does so before it
// calls any function.
//
// When the user closes an alert, all other open pop-ups close with it. They stay open if the alert had appeared without
// user input.
class AlertView : public AlertPanel, public OutlastsScreen {
 public:
  // Both show an alert and return it. The second one also has the button "取消", which only closes the alert.
  static std::shared_ptr<AlertView> ask(const QString& question, std::vector<AlertButtonVO> buttons);
  static std::shared_ptr<AlertView> ask(const QString& question, std::function<void()> yes,
                                        const QString& yesCaption = "确定");
  // Shows a message with a single button, which only closes it. If the user is busy, and the message does not directly
  // follow a tap, shows a passing hint instead.
  static void say(const QString& text) { say(text, "确定"); }
  static void say(const QString& text, const QString& caption) { ask(text, {{caption}}); }

  // For alerts that ask() and say() cannot show, such as one with markup. Set the text and buttons, then call show().
  AlertView();

  const QString& alertText() const { return prompLabel->text(); }
  void setAlertText(const QString& text);
  // Without this call, setAlertText() adds one button, "确定". If you set the text on `prompLabel` instead, set the
  // buttons, too: the alert would have none.
  void setButtonsData(std::vector<AlertButtonVO> buttons);
  void changedDefaultButtonData(const QString& caption, std::vector<std::function<void()>> callbacks = {});
  void initData() { setButtonsData({{"确定"}}); }

  void show(const QString& align = PopUpManager::POPUP_ALIGN_MIDDLE, const QString& motion = PopUpManager::MOTION_FADE,
            bool closeOnBackgroundClick = false);

  // The parts of the alert. Before show(), the label may be switched to text with markup and get another style.
  const std::shared_ptr<Label> prompLabel;
  const std::shared_ptr<Group> prompt;
  const std::shared_ptr<AlertButtonRow> promptButtons;

 protected:
  void createChildren() override;

 private:
  void makeButtons();
  void choose(size_t index);

  std::optional<std::vector<AlertButtonVO>> buttons_;
};

}  // namespace velmora
