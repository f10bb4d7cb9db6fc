/*
 * Fills the desk with its rows and supplies the two totals shown there, each the sum of a number
 * held by the view and a base from UnReadNews.
 */
#include "house/desk/HouseDeskView.h"

#include "events/Reports.h"
#include "model/UnReadNews.h"
#include "utils/ReportLog.h"

namespace velmora {

HouseDeskView::HouseDeskView() {
  const UnReadNews& since = UnReadNews::getInstance();
  count([this, &since] { return pvNum + since.baseDeskPrintNum; },
        [this, &since] { return recNum + since.baseDeskRecommendNum; });
  numbers_.onPull = [] { ReportLog::report(ReportLogData::HOUSE_DESKVIEW_DOWN_REFRESH); };
}

void HouseDeskView::createOptionTypeGroup(const Categories& classifyInfo) {
  if (!classifyInfo.empty()) addCheckInRow();
  // Categories that are no house have no entry and are skipped.
  for (const auto& category : classifyInfo)
    if (const HouseKind* const kind = HouseKind::of(*category)) optionGroup->add<HouseOperateGroup>(category, *kind);
  addToolsRow();
}

// Counts on the check-in row at index 0, so call it after createOptionTypeGroup() has run with at
// least one category.
std::shared_ptr<HouseOperateGroupQFY> HouseDeskView::addOperateGroupQFY() {
  const auto operateGroupQFY = std::make_shared<HouseOperateGroupQFY>();
  optionGroup->addElementAt(operateGroupQFY, 1);  // below the check-in
  return operateGroupQFY;
}

}  // namespace velmora
