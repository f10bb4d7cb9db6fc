#pragma once

#include "ui/alerts/AlertPanel.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// One button of an alert. Its functions are called in order once the alert has closed; without any it only closes.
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
// Any button of an alert that his own tap has opened closes every pop-up before its functions run; one that came by
// itself closes alone. When something else closes the alert, no function runs; it sends Element::REMOVED then.
class AlertView : public AlertPanel, public OutlastsScreen {
 public:
  // What shall happen however it closes hears the REMOVED of the alert that these show.
  static std::shared_ptr<AlertView> ask(const QString& question, std::vector<AlertButtonVO> buttons);
  static std::shared_ptr<AlertView> ask(const QString& question, std::function<void()> yes,
                                        const QString& yesCaption = "确定");
  // Shows a message with the one button.
  static void say(const QString& text) { say(text, "确定"); }
  static void say(const QString& text, const QString& caption) { ask(text, {{caption}}); }

  // For one that those cannot show, such as a marked-up message.
  AlertView();

  const QString& alertText() const { return prompLabel->text(); }
  void setAlertText(const QString& text);
  // Without them an alert has one button, "确定".
  void setButtonsData(std::vector<AlertButtonVO> buttons);
  void changedDefaultButtonData(const QString& caption, std::vector<std::function<void()>> callbacks = {});
  void initData() { setButtonsData({{"确定"}}); }

  void show(const QString& align = PopUpManager::POPUP_ALIGN_MIDDLE, const QString& motion = PopUpManager::MOTION_FADE,
            bool closeOnBackgroundClick = false);

  // Before it is shown, the message may be switched to marked-up text, and take another style.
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
