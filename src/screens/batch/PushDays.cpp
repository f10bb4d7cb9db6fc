/*
 * Offers a fixed set of periods on a sheet from the bottom. The number in each pair belongs to the
 * text beside it.
 */
#include "screens/batch/PushDays.h"

#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {

void choosePushDays(std::function<void(int days)> chosen, bool closesOnTapBeside) {
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer({{1, "1天"}, {2, "2天"}, {3, "3天"}, {5, "5天"}, {7, "7天"}}, std::move(chosen));
  sheet->show(PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, closesOnTapBeside);
}

}  // namespace velmora
