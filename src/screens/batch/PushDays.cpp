#include "screens/batch/PushDays.h"

#include "ui/alerts/Hints.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {

bool choosePushDays(std::optional<int> pushesLeft, std::function<void(int days)> chosen, bool closesOnTapBeside) {
  if (pushesLeft == 0) {
    showWarning("您的优先推送已用尽，请在电脑上操作");
    return false;
  }
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer({{1, "1天"}, {2, "2天"}, {3, "3天"}, {5, "5天"}, {7, "7天"}}, std::move(chosen));
  sheet->show(PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, closesOnTapBeside);
  return true;
}

}  // namespace velmora
