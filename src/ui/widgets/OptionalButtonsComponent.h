#pragma once

#include "runtime/Scroller.h"
#include "ui/component/Button.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// One option of a sheet.
struct OptionButtonData {
  static constexpr char TASK[] = "task";
  static constexpr char SYSTEM[] = "system";

  QString info;
  Style buttonStyle;
  std::function<void(const OptionButtonData&)> callback;
  int id = 0;
  QString type = TASK;
};

// A sheet of buttons that rises from the bottom of the screen. If the user only has to choose one of several texts,
// call offer() and show(). Otherwise add each button:
//
//   const auto sheet = std::make_shared<OptionalButtonsComponent>();
//   sheet->addOptional("取消", views::OptionButtonStyle, chosen, 0, OptionButtonData::TASK);
//   sheet->addOptional("拍照", views::OptionTopButtonStyle, chosen, 1, OptionButtonData::SYSTEM);
//   sheet->addOptional("从相册选择", views::OptionBottomButtonStyle, chosen, 2, OptionButtonData::SYSTEM);
//   sheet->show();
//
// Buttons of type TASK, such as "取消" (cancel), are below those of type SYSTEM. Buttons that you add in this way do
// not close the sheet: each callback must first call PopUpManager::cleanPool().
class OptionalButtonsComponent : public Group {
 public:
  OptionalButtonsComponent();

  void addOptional(const QString& info, const Style& buttonStyle, std::function<void(const OptionButtonData&)> callback,
                   int id, const QString& type);
  void reSet();
  // Fills the sheet anew with these choices, each an id and a caption, and "取消" (cancel) below them. A tap closes the
  // sheet. `chosen` then gets the id of the choice; it is not called for "取消".
  void offer(const std::vector<std::pair<int, QString>>& choices, std::function<void(int)> chosen);
  void show(const QString& align = PopUpManager::POPUP_ALIGN_BOTTOM,
            const QString& motion = PopUpManager::MOTION_SLIDE_FROM_DOWN, bool closeOnBackgroundClick = false);

  const std::shared_ptr<VGroup> systemOptional, taskOptional;
  std::vector<std::shared_ptr<const OptionButtonData>> optionDatas;
  int selectedID = -1;  // for the caller's own use

 protected:
  void createChildren() override;
  void measure() override;

 private:
  std::shared_ptr<Scroller> choices_;
};

}  // namespace velmora
