/*
 * Asks for the zone of a new bid in up to two steps. A sheet offers the suggested zones, and its
 * last button opens a picker with all the districts and their business areas. Both ways end in the
 * same `chosen` callback.
 */
#include "house/detail/ZoneChoice.h"

#include "events/Reports.h"
#include "runtime/DLogger.h"
#include "runtime/UserInput.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/widgets/DualSpinnerComponent.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

void pickBusinessArea(const std::vector<DispLocal>& districts, const std::function<void(const DispLocal&)>& chosen) {
  const auto picker = std::make_shared<DualSpinnerComponent>();
  picker->interfacetype = DualSpinnerComponentController::VIP_AUCTION_LOCATION_SERVICE;
  for (const DispLocal& district : districts) {
    const auto row = std::make_shared<DispLocal2>();
    // Copies only the DispLocal part of the row; what DispLocal2 adds keeps its initial state.
    static_cast<DispLocal&>(*row) = district;
    picker->dataLeftside->append(row);
  }
  picker->addEventListener(PickerPanel::CANCEL, [](EventObject&) { PopUpManager::getInstance().cleanPool(); });
  // The listener refers to the picker without owning it. A shared pointer stored in the picker's
  // own listener would form a cycle and keep the picker alive.
  picker->addEventListener(EventObject::COMPLETE, [chosen, &picker = *picker](EventObject&) {
    // Read before the pop-up is closed, because nothing here keeps the picker alive after that.
    const auto area = picker.historyVO->selectedCommerialGroup;
    PopUpManager::getInstance().cleanPool();
    if (area) return chosen(*area);
    DLogger::log("获取地点历史错误，需要处理，不可删除此提示");
    showWarning("请选择商圈");
  });
  PopUpManager::getInstance().showWindow(picker, PopUpManager::POPUP_ALIGN_BOTTOM);
}

}  // namespace

void chooseBidZone(const ListingSubject& subject, const AuctionZones& zones,
                   const std::function<void(const DispLocal&)>& chosen) {
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  const auto offer = [&](const QString& caption, const Style& style, const char* column, std::function<void()> act) {
    // Closes the sheet first and acts afterwards. In the other order, cleanPool() would also hit
    // the picker that the last button opens.
    const auto choose = [act](const OptionButtonData&) {
      PopUpManager::getInstance().cleanPool();
      act();
    };
    sheet->addOptional(caption, style, choose, 0, column);
  };
  offer("取消", views::OptionButtonStyle, OptionButtonData::TASK, [] {});
  sheet->addOptional("请选择竞价区域", views::OptionButtonTitleStyle, nullptr, 0, OptionButtonData::SYSTEM);
  // The buttons' lambdas copy the zone, the subject and `chosen`, since they run after this
  // function has returned.
  for (const DispLocal& zone : zones.suggestLocationsForNewAuctionArray)
    offer(zone.displocal_name, views::OptionMiddleButtonStyle, OptionButtonData::SYSTEM, [=] {
      subject.report(ReportLogData::HOUSEDETAILVIEW_SUGGEST_ZONE_CLICK);
      chosen(zone);
    });
  offer("更多区域、商圈", views::OptionBottomButtonStyle, OptionButtonData::SYSTEM, [=] {
    subject.report(ReportLogData::HOUSEDETAILVIEW_MORE_ZONE_CLICK);
    pickBusinessArea(zones.districtLocationsForNewAuctionArray, chosen);
  });
  sheet->show();
  // Ignore taps that come too soon after the sheet has appeared. Pass its parent, which fills the screen, to include
  // the taps beside the sheet.
  setPendingQuestion(sheet->parent());
}

}  // namespace velmora
