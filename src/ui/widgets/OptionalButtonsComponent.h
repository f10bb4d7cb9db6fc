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

// The sheet of options that rises from the bottom. SYSTEM options are the choices; the TASK one below them cancels.
//
//   const auto sheet = std::make_shared<OptionalButtonsComponent>();
//   sheet->addOptional("取消", views::OptionButtonStyle, chosen, 0, OptionButtonData::TASK);
//   sheet->addOptional("拍照", views::OptionTopButtonStyle, chosen, 1, OptionButtonData::SYSTEM);
//   sheet->addOptional("从相册选择", views::OptionBottomButtonStyle, chosen, 2, OptionButtonData::SYSTEM);
//   sheet->show();
//
// It does not close itself: an option's callback first calls PopUpManager::cleanPool(). For a plain choice offer() does
// all of that.
class OptionalButtonsComponent : public Group {
 public:
  OptionalButtonsComponent();

  void addOptional(const QString& info, const Style& buttonStyle, std::function<void(const OptionButtonData&)> callback,
                   int id, const QString& type);
  void reSet();
  // Takes the place of what was there: the choices in their order, and "取消" below them. The sheet closes by itself;
  // chosen hears the id of the choice.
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
  std::shared_ptr<Scroller> choices_;  // a long column scrolls
};

}  // namespace velmora
